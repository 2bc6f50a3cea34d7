#include "cards/summons/section_panel.h"

#include <fmt/format.h>

#include <algorithm>

#include "cards/summons/purchase_button.h"
#include "cards/summons/section_windows.h"
#include "cards/summons/shop_manager.h"
#include "engine/clock.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "player/resources_manager.h"
#include "widgets/badges.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"
#include "widgets/lock_cover.h"
#include "widgets/sign_buttons.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"
#include "widgets/timer_object.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float panelHeight = 376;
constexpr int previewCount = 3;
constexpr float wholeBarSeconds = 0.6f;  // for an empty level bar to fill up
constexpr float pityBarSeconds = 0.35f;
constexpr float bannerSeconds = 1.3f;  // how long the level bar waits behind the banner

class ShopPanelListItem : public LiveView {
public:
    explicit ShopPanelListItem(ShopSectionInstance& section) : section(section), model(*section.GetModel()) {}

    // Shows the current level immediately: levels gained while the panel was hidden are not animated.
    void Enabled() override {
        RefreshShopLevel(section.GetLevel(),
                         static_cast<float>(section.levelAttributeInstance->currentAmount));
        Refresh();
        StartRoutine(CountDown());
    }

private:
    void Build() override {
        BuildLevel();
        BuildPity();
        BuildButtons();
        cover = &AddLockCover(*this, {.slot = model.unlockeableSlot}, LockCover::Look::Panel).GetObject();
        Follow(GetWallet().OnResourcesUpdate);
        Follow(OnScreensChanged());
        if (auto* shop = Singleton<ShopManager>::get()) Follow(shop->OnChanged);
    }

    void BuildLevel() {
        heading = &AddLabel(*this, At(26, 14, 470, 64), "", {46, theme::text});
        levelBar = &AddSlider(*this, {Right(110, 406), Top(18, 56)}, theme::selected);
        AddBox(*this, {Stretch(14, 100), Top(16, 60)}, "Level");  // a lesson frames this area
        progress = &AddLabel(*levelBar, Fill(6), "", {28, theme::text}, Align::Center);
        Button& info = AddInfoButton(*this, "Odds", {Right(20, 74), Top(12, 68)}, theme::quiet);
        info.OnClick.Add(*this, [this] { OpenScreen("Odds", model.ID); });
    }

    void BuildPity() {
        pityWell = &AddFrame(*this, {Stretch(18, 18), Top(84, 126)}, frames::panel, theme::well, 0.6f);
        for (int i = 0; i < previewCount; ++i) {
            previews.push_back(
                &AddCardPicture(*pityWell, At(14 + 108 * static_cast<float>(i), 12, 102, 102)));
        }
        pityName = &AddLabel(*pityWell, At(350, 14, 400, 42), "", {34, theme::text});
        pityBar = &AddSlider(*pityWell, {Stretch(346, 224), Top(58, 54)}, theme::rare);
        pityAmount = &AddLabel(*pityBar, Fill(6), "", {28, theme::text}, Align::Center);
        pityButton = &AddButton(*pityWell, "Claim", {Right(12, 200), Middle(102)}, theme::disabled);
        pitySparkles = &AddSparkles(*pityButton, Fill(), 0, 220);
        AddCaption(*pityButton, "Claim");
        pitySparkles->rate = 9;
        pityButton->OnClick.Add(*this, [this] {
            if (section.IsPityFull()) return Summon(SummonKind::Pity);
            const int missing = model.pityAmount - section.pityAccumulated;
            ShowNotice(fmt::format("Summon {} more {} for a guaranteed one!", missing,
                                   missing == 1 ? "card" : "cards"));
        });
    }

    void BuildButtons() {
        constexpr float side = 0.311f;  // share of the width for each outer button
        const Span row = Bottom(16, 142);
        little = &AddPurchaseButton(*this, "Summon little", {{0, 18, side, 0}, row});
        big = &AddPurchaseButton(*this, "Summon big", {{side, 8, 1 - side, -8}, row});
        video = &AddPurchaseButton(*this, "Summon video", {{1 - side, 0, 1, -18}, row});
        // These two buttons show a film icon while the player lacks gems and can get some for a video.
        if (!model.SellsTags()) {
            AddNamedBadge(*little, "Gems video/Little summon", 46, Badge::Video);
            AddNamedBadge(*big, "Gems video/Big summon", 46, Badge::Video);
        }
        AddNamedBadge(*big, "Summon mission/" + model.ID);
        videoDot = &AddBadge(*video, Badge::Alert);
        little->button->OnClick.Add(*this, [this] { Summon(SummonKind::Little); });
        big->button->OnClick.Add(*this, [this] { Summon(SummonKind::Big); });
        video->button->OnClick.Add(*this, [this] {
            if (section.IsVideoReady()) return OpenScreen("Free summon", model.ID);
            ShowNotice(section.isOnCooldown ? "The next free summon is not ready yet!"
                                            : "More free summons tomorrow!");
        });
    }

    void Summon(SummonKind kind) {
        if (auto* shop = Singleton<ShopManager>::get()) shop->Summon(section, kind);
    }

    void Refresh() override {
        // If a mission or a lesson opens the section before its lock does, hide the cover here. Otherwise,
        // the cover springs off by itself.
        if (section.isUnlocked && !FeatureLock{.slot = model.unlockeableSlot}.IsOpen())
            cover->SetActive(false);
        pityBar->GetObject().SetActive(section.isUnlocked);  // until then, the padlock is here
        little->ShowPrice(model.littleSummonTarget, model.littleSummonCost);
        big->ShowPrice(model.bigSummonTarget, model.bigSummonCost);
        RefreshAdValues();
        // The bars wait until the player can see them again.
        if (IsScreenOpen("Results")) return;
        RefreshPity();
        if (!filling.IsRunning()) filling = StartRoutine(UpgradeShopLevelSequence());
    }

    void RefreshAdValues() {
        const Color color = section.IsVideoReady() ? theme::special : theme::disabled;
        if (section.isOnCooldown) {
            const auto seconds = section.disabledTimeLimit - TarselDateTimeParser::DateTimeUtcNow();
            video->ShowOffer(section.adSummonTarget, "icons/clock", FormatCountdown(seconds), color);
        } else {
            video->ShowOffer(section.adSummonTarget, "icons/video",
                             fmt::format("{}/{}", section.dailyAdTries, model.GetDailyAdTries()), color);
        }
        videoDot->SetActive(section.IsVideoReady());
    }

    // Updates the cooldown, and shows the new tries when a new day begins.
    Routine CountDown() {
        for (;;) {
            co_await Seconds(lockCheckSeconds);
            RefreshAdValues();
        }
    }

    void RefreshPity() {
        const RaritySO& rarity = *model.GetPityRarity(section.GetLevel());
        const CardModels candidates = GetCandidates(model.summonObjects.GetModels(), &rarity);
        for (std::size_t i = 0; i < previews.size(); ++i) {
            previews[i]->GetObject().SetActive(i < candidates.size());
            if (i < candidates.size())
                previews[i]->Show(*candidates[candidates.size() - 1 - i]->GetNewCard());
        }
        pityWell->color = Mix(theme::panel, rarity.colorRarity, 0.2f);
        pityName->text = rarity.nameRarity + " card";
        pityName->color = pityBar->color = pitySparkles->color = rarity.colorRarity;
        pityAmount->text = fmt::format("{} / {}", section.pityAccumulated, model.pityAmount);
        tween::Kill(*pityBar);
        const float part = static_cast<float>(section.pityAccumulated) / static_cast<float>(model.pityAmount);
        tween::To(*pityBar, &Slider::value, std::min(part, 1.0f), pityBarSeconds);
        pityButton->GetObject().Get<Frame>()->color = section.IsPityFull() ? theme::special : theme::disabled;
        if (section.IsPityFull()) {
            pitySparkles->Play();
        } else {
            pitySparkles->Stop();
        }
    }

    // --- The level ---

    void RefreshShopLevel(int level, float amount) {
        const bool isMax = level >= model.sectionLevel->maxLevel;
        const int target = model.shopSectionFormula->CheckNextLevelCards(level);
        shownLevel = level;
        heading->text =
            fmt::format("{} <size=34><color=#FFD23C>LV {}</color></size>", Capitalize(model.title), level);
        levelBar->maximum = isMax ? 1 : static_cast<float>(target);
        levelBar->value = isMax ? 1 : amount;
        progress->text = isMax ? "MAX" : fmt::format("{}/{}", static_cast<int>(amount), target);
    }

    Routine FillLevelBar(float to) {
        if (shownLevel >= model.sectionLevel->maxLevel) co_return;
        while (levelBar->value < to) {
            co_await Frames(1);
            RefreshShopLevel(
                shownLevel,
                std::min(levelBar->value + levelBar->maximum * Now().frameSeconds / wholeBarSeconds, to));
        }
    }

    Routine UpgradeShopLevelSequence() {
        while (shownLevel < section.GetLevel()) {
            co_await FillLevelBar(levelBar->maximum);
            co_await Until([] { return !IsAnyWindowOpen(); });
            ShowSectionLevelUp(section, shownLevel);
            RefreshShopLevel(section.GetLevel(), 0);
            Swell(heading->GetObject());
            co_await Seconds(bannerSeconds);
        }
        co_await FillLevelBar(static_cast<float>(section.levelAttributeInstance->currentAmount));
    }

    ShopSectionInstance& section;  // exists as long as the game runs
    const ShopSectionSO& model;
    int shownLevel = 1;
    RoutineHandle filling;

    Label *heading = nullptr, *progress = nullptr, *pityName = nullptr, *pityAmount = nullptr;
    Slider *levelBar = nullptr, *pityBar = nullptr;
    Frame* pityWell = nullptr;
    std::vector<CardView*> previews;
    Button* pityButton = nullptr;
    ParticleImage* pitySparkles = nullptr;
    PurchaseButton *little = nullptr, *big = nullptr, *video = nullptr;
    Object *videoDot = nullptr, *cover = nullptr;
};

}  // namespace

void AddSectionPanel(Parent parent, ShopSectionInstance& section) {
    Object& panel = AddFrame(parent, {Stretch(26, 26), Top(0, panelHeight)}, frames::panel, theme::card, 0.8f)
                        .GetObject();
    panel.name = section.GetModel()->title;
    panel.Add<ShopPanelListItem>(section);
}
