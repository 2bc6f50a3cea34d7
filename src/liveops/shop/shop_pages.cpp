// The pages PERIODIC and SPECIAL of the SHOP tab, and the window in which a hero's pack is chosen.

#include <utility>

#include "characters/hero_pieces.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/offer_panel.h"
#include "liveops/shop/offers.h"
#include "liveops/shop/promo_system_manager.h"
#include "records/characters/characters.h"
#include "records/shared.h"
#include "rewards/reward_pieces.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/page_tabs.h"
#include "widgets/simple_panel.h"
#include "widgets/timer_object.h"

namespace {

using Look = InAppPurchaseShopPanel::Look;
using Offers = std::vector<const InAppPurchaseSO*>;

constexpr float rim = 32;         // on either side of the panels
constexpr float packWidth = 508;  // the minimum: the packs in a row share its full width
constexpr Span across = Stretch(rim, rim);
constexpr Color presentColor = Color::Hex(0xC8562D);

// --- Choosing a hero's pack ---

class CharacterSelector : public ISimplePanel {
public:
    Event<const InAppPurchaseSO*> OnChosen;

private:
    static constexpr Vec2 buttonSize = {400, 480};
    static constexpr int columns = 2;

    void Build() override {
        const auto lines = static_cast<float>((ListCharacterPacks().size() + columns - 1) / columns);
        Frame& panel = MakeWindow("Choose a hero", {920, 140 + lines * (buttonSize.y + 20)}, "icons/helmet");
        grid = &AddBox(panel, {Stretch(50, 50), Stretch(100, 40)}).GetObject();
        Arrange& arrange = grid->Add<Arrange>();
        arrange.columns = columns;
        arrange.gap = {20, 20};
        arrange.align = 0.5f;
    }

    // The window's subject is the ID of the pack that the shop shows now.
    void Refresh() override {
        DestroyChildren(*grid);
        for (const InAppPurchaseSO* pack : ListCharacterPacks()) AddSelectorButton(*pack);
    }

    void AddSelectorButton(const InAppPurchaseSO& pack) {
        const CharacterUnitSO& hero = *pack.characterToGive;
        Button& button = AddBareButton(*grid, hero.ID, At(0, 0, buttonSize.x, buttonSize.y));
        AddRoleBackdrop(button, Fill()).Show(*hero.roleCharacter);
        AddHeroPicture(button, {Middle(300, -30), Top(30, 320)}).Show(hero);
        AddLabel(button, {Stretch(20, 20), Bottom(66, 56)}, hero.nameCharacter, {46, theme::text},
                 Align::Center);
        AddLabel(button, {Stretch(20, 20), Bottom(26, 40)}, DescribeHero(hero), theme::small, Align::Center);
        button.interactable = !IsSoldOut(pack);
        if (!button.interactable) {
            AddCaption(AddFrame(button, Fill(), frames::flat, theme::curtain.WithAlpha(0.7f)), "Owned",
                       Fill(), theme::title);
        } else if (pack.ID == subject) {
            AddFrame(button, Fill(-6), frames::ring, theme::number).receivesTouches = false;
        }
        button.OnClick.Add(*this, [this, &pack] {
            OnChosen.Raise(&pack);
            Hide();
        });
    }

    Object* grid = nullptr;
};
const RegisteredWindow<CharacterSelector> characterSelector("Hero packs");

// --- The pages ---

// Shows the gift for the first purchase, and rows of offers below it. It is rebuilt only when something
// appears or disappears, as the panels update themselves.
class OffersPage : public LiveView {
protected:
    virtual void AddRows() = 0;

    void Build() override {
        const ScrollParts scroll = AddScrollList(*this, Fill());
        scroll.arrange.rim = {0, 14};
        rows = &scroll.content;
        Follow(GetShop().OnChanged);
    }

    void Refresh() override {
        const auto& present = Shared<FirstInAppPurchaseSO>();
        const Contents now = {Select([](const InAppPurchaseSO&) { return true; }), GetFeatured(),
                              !present.isClaimed};
        if (std::exchange(shown, now) != now) {
            DestroyChildren(*rows);
            if (now.showsPresent) AddFirstPurchase();
            AddRows();
        }
        if (now.showsPresent)
            presentText->text =
                present.IsClaimable() ? "Your hero is waiting!" : "Buy anything, get this hero!";
    }

    static Offers Select(const std::function<bool(const InAppPurchaseSO&)>& belongs) {
        Offers selected;
        for (const auto& offer : GetOffers()) {
            if (IsOnOffer(*offer->GetModel()) && belongs(*offer->GetModel()))
                selected.push_back(offer->GetModel());
        }
        return selected;
    }

    void AddGrid(const Offers& offers, Look look, std::size_t columns) {
        const float part = 1 / static_cast<float>(columns);
        Box* line = nullptr;
        for (std::size_t i = 0; i < offers.size(); ++i) {
            if (i % columns == 0)
                line = &AddBox(*rows, {Stretch(rim - theme::gap / 2, rim - theme::gap / 2),
                                       Top(0, InAppPurchaseShopPanel::GetHeight(look))});
            const float from = part * static_cast<float>(i % columns);
            AddOfferPanel(*line, {from, theme::gap / 2, from + part, -theme::gap / 2}, 0, *offers[i], look);
        }
    }

    const InAppPurchaseSO* GetFeatured() const {
        return chosenPack && !IsSoldOut(*chosenPack) ? chosenPack : FindFeaturedCharacterPack();
    }

    Object* rows = nullptr;
    const InAppPurchaseSO* chosenPack = nullptr;

private:
    void AddFirstPurchase() {
        const CharacterUnitSO& hero = *Shared<FirstInAppPurchaseSO>().characterToGive;
        Frame& banner = AddFrame(*rows, {across, Top(0, 168)}, frames::panel, presentColor, 0.72f);
        banner.GetObject().name = "First purchase";
        AddRaysWithin(banner, {Left(-123, 400), Middle(400)});
        AddRewardPicture(banner, {Left(18, 132), Middle(132)}, theme::special).Show(Describe(NewHero{&hero}));
        presentText = &AddLabel(banner, {Stretch(172, 280), Middle(48, -28)}, "");
        AddLabel(banner, {Stretch(172, 280), Middle(44, 26)},
                 hero.nameCharacter + "  " + DescribeRarity(hero), {34, theme::number});
        Button& see = AddActionButton(banner, "See", {Right(24, 230), Middle(104)}, theme::action, "See");
        AddNamedBadge(AddGlint(see), "Shop/Special/First purchase");
        see.OnClick.Add(GetPromotions(), &PromoSystemManager::ShowPromoFirstPurchase);
    }

    struct Contents {
        Offers offers;
        const InAppPurchaseSO* featured = nullptr;
        bool showsPresent = false;
        bool operator==(const Contents&) const = default;
    } shown;
    Label* presentText = nullptr;
};

class PeriodicPage : public OffersPage {
    void AddRows() override {
        AddPeriod(IAPRenewalType::Daily, "Daily").SetGoalTimeAtDailyReset();
        AddPeriod(IAPRenewalType::Weekly, "Weekly").SetGoalTimeAtWeeklyReset();
    }

    TimerObject& AddPeriod(IAPRenewalType period, const std::string& name) {
        Label& clock = AddClockPill(AddBox(*rows, {Stretch(), Top(0, 60)}), Center(520, 52));
        clock.color = theme::softText;
        AddGrid(Select([period](const InAppPurchaseSO& offer) { return offer.purchaseType == period; }),
                Look::Pack, static_cast<std::size_t>(GetScreenSize().x / packWidth));
        return AddTimer(clock, name + " offers change in <color=white>");
    }
};
const RegisteredPrefab periodicPage("periodic_page", FurnishWith<PeriodicPage>);

class SpecialPage : public OffersPage {
    void AddRows() override {
        if (const InAppPurchaseSO* pack = GetFeatured(); pack && IsOnOffer(*pack)) AddCharacterPack(*pack);
        AddGrid(Select([](const InAppPurchaseSO& offer) { return offer.daysOnOffer > 0; }), Look::WidePack,
                1);
        AddGrid(
            Select([](const InAppPurchaseSO& offer) { return offer.buyLimit == InAppPurchaseSO::unlimited; }),
            Look::Gems, 3);
        AddGrid(Select([](const InAppPurchaseSO& offer) {
                    return offer.entitlement != Entitlement::None &&
                           offer.entitlement != Entitlement::SeasonPass;
                }),
                Look::Lasting, 1);
    }

    void AddCharacterPack(const InAppPurchaseSO& pack) {
        Object& panel = AddOfferPanel(*rows, across, 0, pack, Look::Hero);
        if (IsSoldOut(pack)) return;
        Button& choose = AddActionButton(panel, "Choose", {Right(24, 250), Top(152, 92)}, theme::action,
                                         "Choose", "icons/swap");
        choose.OnClick.Add(*this, [this, &pack] { OpenCharacterSelector(pack); });
        GetShop().OnChanged.Add(choose, [&choose, &pack] { choose.GetObject().SetActive(!IsSoldOut(pack)); });
    }

    void OpenCharacterSelector(const InAppPurchaseSO& current) {
        CharacterSelector& selector = characterSelector.Get();
        selector.OnChosen.Clear();
        selector.OnChosen.Add(*this, [this](const InAppPurchaseSO* pack) {
            chosenPack = pack;
            RefreshSoon();
        });
        OpenScreen("Hero packs", current.ID);
    }
};
const RegisteredPrefab specialPage("special_page", FurnishWith<SpecialPage>);

}  // namespace
