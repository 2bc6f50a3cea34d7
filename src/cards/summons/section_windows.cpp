#include "cards/summons/section_windows.h"

#include <fmt/format.h>

#include <algorithm>
#include <climits>
#include <utility>

#include "cards/prize_window.h"
#include "cards/summons/shop_manager.h"
#include "engine/color_text.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

const Sound levelUpSound("level_up");

// Returns the section that the window's subject names. Without one, returns the first section.
ShopSectionInstance& SectionOf(const ISimplePanel& window) {
    ShopSectionInstance* section = FindShopSection(window.subject);
    return section ? *section : *GetShopSections().front();
}

std::string InColor(const RaritySO& rarity) { return Colored(rarity.nameRarity, rarity.colorRarity); }

// Shows the odds of one level. The arrows switch to other levels.
class ShopProbabilityInformationGUI : public ISimplePanel {
    static constexpr float rowsTop = 256, rowHeight = 124, rowStep = 132;
    static constexpr float shareSeconds = 0.3f;

    void Build() override {
        const std::size_t count = AllAssets<RaritySO>().size();
        const float rowsEnd = rowsTop + rowStep * static_cast<float>(count);
        Frame& panel = MakeWindow("Odds", {956, rowsEnd + 272}, "icons/chest");
        darkness = Darkness::Full;
        Frame& head = AddFrame(panel, {Stretch(28, 28), Top(78, 162)}, frames::panel, theme::deepWell);
        sectionText = &AddCaption(head, "", {Stretch(170, 170), Top(22, 42)}, theme::detail);
        levelText = &AddLabel(head, {Stretch(170, 170), Top(62, 78)}, "", {66, theme::number}, Align::Center);
        previous = &AddArrow(head, "Previous", Left(22, 130), "icons/page_left", -1);
        next = &AddArrow(head, "Next", Right(22, 130), "icons/page_right", 1);
        for (std::size_t i = 0; i < count; ++i)
            AddRarityRow(panel, rowsTop + rowStep * static_cast<float>(i));

        Frame& well =
            AddFrame(panel, {Stretch(28, 28), Top(rowsEnd + 10, 156)}, frames::panel, theme::deepWell);
        pityGlow = &AddGlow(well, {Left(6, 150), Middle(150)}, theme::number);
        AddImage(well, {Left(29, 104), Middle(104)}, "icons/star");
        well.GetObject().name = "Guaranteed card";
        pityPoints = &AddLabel(well, {Stretch(168, 20), Top(24, 54)}, "", {42, theme::text});
        pityText = &AddLabel(well, {Stretch(168, 20), Bottom(24, 54)}, "", {42, theme::text});
        hint = &AddLabel(panel, {Stretch(28, 28), Bottom(30, 56)}, "Summon more to raise the level",
                         theme::detail, Align::Center);
    }

    void AddRarityRow(Frame& panel, float top) {
        Frame& frame =
            AddFrame(panel, {Stretch(28, 28), Top(top, rowHeight)}, frames::panel, theme::card, 0.6f);
        rows.push_back({&frame, &AddCardPicture(frame, At(10, 8, 108, 108)),
                        &AddLabel(frame, {Left(138, 360), Top(14, 54)}, "", {40, theme::text}),
                        &AddLabel(frame, {Right(28, 300), Top(14, 54)}, "", {40, theme::text}, Align::Right),
                        &AddSlider(frame, {Stretch(134, 24), Bottom(18, 36)}, theme::card)});
    }

    Frame& AddArrow(Frame& head, const char* name, Span across, const char* icon, int step) {
        Button& arrow = AddButton(head, name, {across, Middle(120)}, theme::quiet);
        AddImage(arrow, {Middle(72), Middle(72, -4)}, icon);
        arrow.OnClick.Add(*this, [this, step] {
            PlayOpenMenuAudio();
            currentLevel += step;
            Refresh();
            Swell(levelText->GetObject());
        });
        return *arrow.GetObject().Get<Frame>();
    }

    void Opened() override { currentLevel = SectionOf(*this).GetLevel(); }

    void Refresh() override {
        const ShopSectionSO& section = *SectionOf(*this).GetModel();
        // The table of odds may end before the section's level, but the player must still see the guaranteed
        // card of that level.
        const int lastLevel =
            std::max(section.probabilityConfiguration->ClampLevel(INT_MAX), SectionOf(*this).GetLevel());
        currentLevel = std::clamp(currentLevel, 1, lastLevel);
        sectionText->text = section.title;
        hint->GetObject().SetActive(!SectionOf(*this).levelAttributeInstance->IsMaxLevel());
        levelText->text = fmt::format("Level {}", currentLevel);
        previous->color = currentLevel > 1 ? theme::quiet : theme::well;
        next->color = currentLevel < lastLevel ? theme::quiet : theme::well;
        const RaritySO& sure = *section.GetPityRarity(currentLevel);
        pityPoints->text = fmt::format("Guaranteed every {} cards", section.pityAmount);
        pityText->text = InColor(sure);
        pityGlow->color = sure.colorRarity;

        const RarityOdds chances = section.GetChances(currentLevel);
        const CardModels models = section.summonObjects.GetModels();
        for (std::size_t i = 0; i < std::min(rows.size(), chances.size()); ++i)
            ShowRow(rows[i], chances[i], models);
    }

    struct ShopProbabilityItem {
        Frame* frame;
        CardView* example;
        Label *name, *percentage;
        Slider* share;
    };
    static void ShowRow(const ShopProbabilityItem& row, const SummonRarityPercentageConfiguration& chance,
                        const CardModels& models) {
        const RaritySO* rarity = chance.targetRarity;
        const bool comes = chance.targetRarityPercentage > 0;
        const auto example = std::ranges::find(models, rarity, &ICardModel::rarity);
        row.example->Show({.frame = rarity->raritySprite,
                           .picture = example == models.end()
                                          ? "icons/crown"
                                          : std::string((*example)->GetCardFacts().sprite)});
        row.example->GetObject().Get<Box>()->alpha = comes ? 1 : 0.5f;
        row.frame->color = comes ? Mix(theme::well, rarity->colorRarity, 0.2f) : theme::well;
        row.share->color = rarity->colorRarity;
        tween::Kill(*row.share);
        tween::To(*row.share, &Slider::value, chance.targetRarityPercentage / 100, shareSeconds);
        row.frame->GetObject().name = row.name->text = rarity->nameRarity;
        row.percentage->text = fmt::format("{:07.4f}%", chance.targetRarityPercentage);
        row.name->color = row.percentage->color = comes ? rarity->colorRarity : theme::mutedText;
    }

    int currentLevel = 1;
    Label *sectionText = nullptr, *levelText = nullptr, *pityPoints = nullptr, *pityText = nullptr,
          *hint = nullptr;
    Image* pityGlow = nullptr;
    Frame *previous = nullptr, *next = nullptr;
    std::vector<ShopProbabilityItem> rows;
};
const RegisteredWindow<ShopProbabilityInformationGUI> oddsWindow("Odds");

// Shows how many cards this video gives, and how many the next one will give.
class AdInformationContainerGUI : public PrizeWindow {
    static constexpr float cardSize = 210;

    void Build() override {
        Frame& panel = MakePrizeWindow("Free summon", {876, 760}).panel;
        AddGlow(panel, {Middle(520), Top(-20, 520)}, theme::number.WithAlpha(0.3f));
        for (const float side : {-1.0f, 1.0f, 0.0f}) {
            CardView& card =
                AddCardPicture(panel, {Middle(cardSize, side * 196), Top(side == 0 ? 86 : 112, cardSize)});
            card.GetObject().angle = side * 10;
            examples.push_back(&card);
        }
        quantity = &AddLabel(panel, {Stretch(), Top(342, 90)}, "", {80, theme::number}, Align::Center);
        nextQuantity = &AddLabel(panel, {Stretch(), Top(436, 50)}, "", theme::detail, Align::Center);
        CloseOn(AddActionButton(panel, "Cancel", {Left(38, 270), Bottom(56, 150)}, theme::quiet, "Cancel"));
        AddWatchButton(panel, {Right(38, 514), Bottom(56, 150)}).OnClick.Add(*this, [this] {
            if (auto* shop = Singleton<ShopManager>::get()) shop->SummonForVideo(SectionOf(*this));
        });
    }

    void Refresh() override {
        const ShopSectionInstance& section = SectionOf(*this);
        const ShopSectionSO& model = *section.GetModel();
        quantity->text = fmt::format("x{}", section.adSummonTarget);
        nextQuantity->text =
            fmt::format("Next summon {}", std::min(section.adSummonTarget + 1, model.bigSummonTarget));
        // The best cards that the summon can give.
        const CardModels best =
            GetCandidates(model.summonObjects.GetModels(),
                          model.probabilityConfiguration->GetLastRarity(section.GetLevel()));
        for (std::size_t i = 0; i < examples.size() && !best.empty(); ++i) {
            examples[i]->Show(*best[(best.size() - 1) * i / (examples.size() - 1)]->GetNewCard());
            PopIn(examples[i]->GetObject(), 0.5f, 0.1f * static_cast<float>(i + 1));
        }
    }

    std::vector<CardView*> examples;
    Label *quantity = nullptr, *nextQuantity = nullptr;
};
const RegisteredWindow<AdInformationContainerGUI> freeSummonWindow("Free summon");

class ShopPanelUpgradeGUI : public PrizeWindow {
public:
    int oldLevel = 1;

private:
    static constexpr float timeToHide = 3;
    // When the banner closes by itself, it fades slowly and still catches taps. Otherwise, a late tap on it
    // would press the summon button below.
    static constexpr float leaveSeconds = 0.5f;

    void Build() override {
        const WindowParts window = MakePrizeWindow("Skills level up!", {900, 520}, 100);
        playsMenuSounds = false;
        title = &window.title;
        Image& disc = AddImage(window.panel, {Middle(150, -230), Top(135, 150)}, frames::dot, theme::quiet);
        oldLevelText = &AddLabel(disc, Fill(20), "", {68, theme::text}, Align::Center);
        AddImage(window.panel, {Middle(100, -50), Top(160, 100)}, "icons/next");
        Image& star = AddEmblem(window.panel, {Middle(250, 170), Top(80, 250)}, "icons/star");
        newLevelText = &AddLabel(star, {Middle(120), Middle(110, 12)}, "", {88, theme::text}, Align::Center);
        acquisition = &AddParagraph(window.panel, {Stretch(80, 80), Bottom(36, 120)}, "", {42, theme::text});
        confetti = &AddConfetti(*this);
        CloseOn(AddBareButton(*this, "Close", Fill()));
    }

    void Opened() override {
        PrizeWindow::Opened();
        const ShopSectionInstance& section = SectionOf(*this);
        const RaritySO& top =
            *section.GetModel()->probabilityConfiguration->GetLastRarity(section.GetLevel());
        title->text = section.GetModel()->title + " level up!";
        oldLevelText->text = std::to_string(oldLevel);
        newLevelText->text = std::to_string(section.GetLevel());
        acquisition->text = fmt::format("Increase {} grade acquisition probability!", InColor(top));
        StopAllRoutines();
        StartRoutine(HideGUISequence());
    }

    Routine HideGUISequence() {
        constexpr float first = 0.3f, punch = 0.5f;
        PlayOneShotUI(levelUpSound);
        co_await Seconds(first);
        Swell(*oldLevelText->GetObject().GetParent(), 0.3f, punch);
        co_await Seconds(punch);
        Swell(*newLevelText->GetObject().GetParent()->GetParent(), 0.7f, punch);
        confetti->Throw();
        VibrationManager::Medium();
        co_await Seconds(punch);
        Swell(acquisition->GetObject(), 0.2f, punch);
        co_await Seconds(timeToHide - first - 2 * punch);
        const float hideSeconds = std::exchange(_uiView->hideSeconds, leaveSeconds);
        Hide();
        _uiView->hideSeconds = hideSeconds;
    }

    Label *title = nullptr, *oldLevelText = nullptr, *newLevelText = nullptr, *acquisition = nullptr;
    Confetti* confetti = nullptr;
};
const RegisteredWindow<ShopPanelUpgradeGUI> levelUpWindow("Level up");

}  // namespace

void ShowSectionLevelUp(const ShopSectionInstance& section, int oldLevel) {
    levelUpWindow.Get().oldLevel = oldLevel;
    OpenScreen(levelUpWindow.name, section.GetModel()->ID);
}
