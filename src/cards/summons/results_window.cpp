#include "cards/summons/results_window.h"

#include <fmt/format.h>

#include "cards/summons/claim_shop_list_items.h"
#include "cards/summons/purchase_button.h"
#include "cards/summons/shop_manager.h"
#include "player/resources_manager.h"
#include "startup/server/server_error_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr float shopFootHeight = 392, rewardFootHeight = 220;
constexpr float autoSummonPauseSeconds = 0.25f;
constexpr float closeGuardSeconds = 0.4f;
constexpr float waitingAlpha = 0.55f;  // opacity of the buttons while cards are dealt

class ClaimShopGUI : public ISimplePanel {
public:
    void Present(const Cards& cards, ShopSectionInstance* from) {
        section = from;
        if (!section) autoSummon.Stop();
        ShowPanel();
        dealer->Deal(cards);
        Refresh();
    }

private:
    void Build() override {
        darkness = Darkness::None;
        playsMenuSounds = false;
        AddPlain(*this, Fill(), Mix(theme::curtain, theme::back, 0.3f));
        AddImage(*this, {Middle(1500), Middle(1500, -200)}, "summons/glow", theme::panel.WithAlpha(0.75f));
        dealer = &AddBox(*this, {Stretch(), Stretch(0, shopFootHeight)}, "Dealer")
                      .GetObject()
                      .Add<ClaimShopListItems>();
        foot = &AddPlain(*this, {Stretch(), Bottom(0, shopFootHeight)}, theme::panel);
        AddImage(*foot, {Stretch(), Top(0, 6)}, "", theme::ink);
        BuildOffers();

        Box& row = AddBox(*foot, {Middle(1000), Bottom(52, 130)});
        purse = &AddFrame(row, {Left(10, 290), Middle(84)}, frames::pill, theme::deepWell, 0.9f);
        currencyImage = &AddImage(*purse, {Left(-12, 90), Middle(90)}, "");
        currencyText = &AddLabel(*purse, {Stretch(84, 28), Stretch()}, "", {40, theme::text}, Align::Right);
        closeButton = &AddButton(row, "Close", {Stretch(312, 0), Stretch()}, theme::quiet);
        AddCaption(*closeButton, "Close", Fill(14), theme::title);
        stopButton = &AddButton(row, "Stop", {Stretch(312, 0), Stretch()}, theme::danger);
        AddCaption(*stopButton, "Stop", Fill(14), theme::title);

        CloseOn(*closeButton);
        stopButton->OnClick.Add(*this, [this] {
            autoSummon.Stop();
            StartRoutine(EndAutoSummon());
        });
        Follow(dealer->ItemListShowed);
        Follow(GetWallet().OnResourcesUpdate);
    }

    void BuildOffers() {
        const Place place = {Middle(1000), Top(32, 160)};
        offers = &AddBox(*foot, place, "Offers").GetObject().Add<Group>();
        little = &AddPurchaseButton(*offers, "Summon little", {Left(0, 302), Stretch()});
        big = &AddPurchaseButton(*offers, "Summon big", Fill());
        autoButton = &AddButton(*offers, "Auto summon", {Right(0, 302), Stretch()}, theme::special);
        autoText =
            &AddLabel(*autoButton, {Stretch(8, 8), Stretch(14, 18)}, "", {33, theme::text}, Align::Center);
        autoSummonUI = &AddLabel(*foot, place, "AUTO-SUMMON", {54, theme::number}, Align::Center).GetObject();

        little->button->OnClick.Add(*this, [this] { SummonAgain(SummonKind::Little); });
        big->button->OnClick.Add(*this, [this] { SummonAgain(SummonKind::Big); });
        autoButton->OnClick.Add(*this, [this] {
            if (!autoSummon.IsRunning()) autoSummon = StartRoutine(TrySummonAgain());
        });
    }

    void Refresh() override {
        const bool isAuto = autoSummon.IsRunning();
        const float footHeight = section ? shopFootHeight : rewardFootHeight;
        foot->GetObject().Get<Box>()->SetPlace({Stretch(), Bottom(0, footHeight)});
        dealer->GetObject().Get<Box>()->SetPlace({Stretch(), Stretch(0, footHeight)});
        closeButton->GetObject().Get<Box>()->SetPlace({section ? Stretch(312, 0) : Middle(688), Stretch()});
        closeButton->GetObject().SetActive(!isAuto);
        stopButton->GetObject().SetActive(isAuto);
        autoSummonUI->SetActive(isAuto);
        purse->GetObject().SetActive(section != nullptr);
        offers->GetObject().SetActive(section && !isAuto);
        if (section) RefreshOffers(*section->GetModel());
    }

    void RefreshOffers(const ShopSectionSO& model) {
        offers->interactable = !dealer->IsDealing();
        offers->alpha = dealer->IsDealing() ? waitingAlpha : 1;
        little->ShowPrice(model.littleSummonTarget, model.littleSummonCost);
        big->ShowPrice(model.bigSummonTarget, model.bigSummonCost);
        big->GetObject().Get<Box>()->SetPlace({Stretch(312, CanPayBig() ? 312 : 0), Stretch()});
        autoButton->GetObject().SetActive(CanPayBig());
        autoText->text = fmt::format("SUMMON X{}\nAUTO-\nSUMMON", model.bigSummonTarget);
        ResourceConfigurationSO* currency = model.bigSummonCost.specificationResource;
        currencyImage->picture = currency->resourceIcon;
        currencyText->text = GetOwned(currency).ToString();
    }

    void Opened() override { closeButton->interactable = true; }

    void Closed() override {
        PlayCloseMenuAudio();
        autoSummon.Stop();
        dealer->StopAllRoutines();
    }

    bool CanPayBig() const {
        return section && PlayerCanAfford(ResourceAmount(section->GetModel()->bigSummonCost));
    }

    bool SummonAgain(SummonKind kind) {
        auto* shop = Singleton<ShopManager>::get();
        return shop && section && IsOpen() && !dealer->IsDealing() && shop->Summon(*section, kind);
    }

    Routine TrySummonAgain() {
        co_await Frames(1);
        while (CanPayBig() && SummonAgain(SummonKind::Big)) {
            co_await Until([this] { return !dealer->IsDealing(); });
            co_await Seconds(autoSummonPauseSeconds);
            co_await Until([] { return !IsServerLost(); });  // the panel of a lost server covers STOP
        }
        StartRoutine(EndAutoSummon());
    }

    // CLOSE replaces STOP. Blocks it for a moment, so that a tap meant for STOP does not close the window
    // before the player has seen the last cards.
    Routine EndAutoSummon() {
        RefreshSoon();
        closeButton->interactable = false;
        co_await Seconds(closeGuardSeconds);
        closeButton->interactable = true;
    }

    ShopSectionInstance* section = nullptr;  // null for a reward
    RoutineHandle autoSummon;

    ClaimShopListItems* dealer = nullptr;
    Image *foot = nullptr, *currencyImage = nullptr;
    Frame* purse = nullptr;
    Group* offers = nullptr;
    PurchaseButton *little = nullptr, *big = nullptr;
    Button *autoButton = nullptr, *closeButton = nullptr, *stopButton = nullptr;
    Label *autoText = nullptr, *currencyText = nullptr;
    Object* autoSummonUI = nullptr;
};
const RegisteredWindow<ClaimShopGUI> resultsWindow("Results");

}  // namespace

void ShowSummonResults(const Cards& cards, ShopSectionInstance& section) {
    resultsWindow.Get().Present(cards, &section);
}

void ShowSimpleClaim(const Cards& cards) { resultsWindow.Get().Present(cards, nullptr); }
