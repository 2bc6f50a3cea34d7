// The blessings' menu, the window that explains the Ad King, and the three lights on the main screen's
// button.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "cards/prize_window.h"
#include "engine/objects/tween.h"
#include "framework/number_text.h"
#include "upgrades/blessings/blessings_system_manager.h"
#include "widgets/celebration.h"
#include "widgets/page_tabs.h"
#include "widgets/sign_buttons.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float panelHeight = 392, panelGap = 16;
constexpr Color kingsGold = Color::Hex(0xCF8A2B);
constexpr Color runningGreen = Color::Hex(0x2E6B4A);

BlessingsSystemManager& Manager() { return *Singleton<BlessingsSystemManager>::get(); }

std::string WritePercent(const BlessingInstance& blessing) {
    return WriteFloat(blessing.currentBlessingValue * 100) + "%";
}

std::string WriteTimeLeft(int seconds) {
    if (seconds < 60) return fmt::format("{}s", seconds);
    return seconds % 60 == 0 ? fmt::format("{}m", seconds / 60)
                             : fmt::format("{}m {}s", seconds / 60, seconds % 60);
}

// --- One blessing ---

class BlessingMenuPanel : public Component {
public:
    void Build(const BlessingSO& model) {
        const BlessingRepresentationSO& look = model.blessingRepresentation;
        rim = &AddFrame(*this, Fill(), frames::ring, theme::number);
        Frame& tile = AddTile(*this, At(24, 24, 212, 212), look.color, "").frame;
        wings = &AddImage(tile, Fill(8), "icons/wings").GetObject();
        AddImage(*wings, {Middle(92), Middle(92, 20)}, look.spriteBlessing);
        AddLabel(*this, {Stretch(260, 24), Top(26, 54)}, look.nameBlessing, {40, theme::text});
        AddLabel(*this, {Stretch(260, 24), Top(82, 42)}, look.description, {30, theme::softText});
        blessingValue = &AddLabel(*this, At(260, 138, 190, 76), "", {58, theme::number});
        AddLabel(*this, {Stretch(470, 24), Top(150, 52)},
                 fmt::format("<sprite=icons/clock> {} minutes", model.blessingTime / 60), theme::detail);

        blessingLevel = &AddLabel(*this, At(24, 250, 212, 48), "", theme::name, Align::Center);
        blessingLevelSlider = &AddSlider(*this, At(30, 304, 200, 48), theme::buy);
        blessingLevelProgression =
            &AddLabel(*blessingLevelSlider, Fill(4), "", {28, theme::text}, Align::Center);

        const Place place = {Stretch(260, 26), Bottom(26, 128)};
        Frame& running = AddFrame(*this, place, frames::pill, runningGreen);
        AddImage(running, {Left(34, 70), Middle(70)}, "icons/check");
        blessingActiveTimerText = &AddLabel(running, Fill(24), "", {48, theme::text}, Align::Center);
        blessingActivePanel = &running.GetObject();
        giveFirstLevelBlessingButton = &AddGlint(AddActionButton(*this, "Free", place, theme::buy, "Free"));
        AddBadge(*giveFirstLevelBlessingButton, Badge::Alert);
        giveBlessingButton = &AddWatchButton(*this, place);
        for (Button* button : {giveFirstLevelBlessingButton, giveBlessingButton}) {
            button->OnClick.Add(*this, [&model] { Manager().AskForBlessing(model); });
        }
    }

    void UpdatePanelInformation(const BlessingInstance& blessing) {
        if (shownLevel > 0 && blessing.level > shownLevel) tween::PunchScale(*wings, {0.4f, 0.4f}, 0.6f, 4);
        shownLevel = blessing.level;
        blessingValue->text = WritePercent(blessing);
        ShowLevel(blessing);

        const bool isFree = BlessingsSystemManager::IsFree(blessing);
        rim->GetObject().SetActive(blessing.isActive);
        blessingActivePanel->SetActive(blessing.isActive);
        blessingActiveTimerText->text = WriteTimeLeft(static_cast<int>(blessing.currentBlessingCooldown));
        giveFirstLevelBlessingButton->GetObject().SetActive(isFree);
        giveBlessingButton->GetObject().SetActive(!blessing.isActive && !isFree);
    }

private:
    void ShowLevel(const BlessingInstance& blessing) {
        const int level = static_cast<int>(blessing.level);
        const bool isLast = level >= blessing.GetModel()->maxLevel;
        const float parts = level < 30 ? 2 : 4;
        const float done = isLast ? parts : std::floor((blessing.level - static_cast<float>(level)) * parts);
        blessingLevel->text = fmt::format("Lv {}", level);
        blessingLevelSlider->value = done / parts;
        blessingLevelProgression->text = isLast ? "Max" : fmt::format("{}/{}", done, parts);
    }

    float shownLevel = 0;
    Frame* rim = nullptr;
    Object *wings = nullptr, *blessingActivePanel = nullptr;
    Label *blessingValue = nullptr, *blessingLevel = nullptr, *blessingLevelProgression = nullptr,
          *blessingActiveTimerText = nullptr;
    Slider* blessingLevelSlider = nullptr;
    Button *giveFirstLevelBlessingButton = nullptr, *giveBlessingButton = nullptr;
};

// --- The Ad King ---

float GetKingLevel() { return BlessingsSystemManager::ListVipBlessings().front()->level; }

class BlessingVipPanel : public Component {
public:
    void Wake() override {
        AddTile(*this, {Left(22, 160), Middle(160)}, theme::rare, "icons/crown");
        vipLevelText = &AddLabel(*this, {Stretch(208, 130), Top(32, 56)}, "", {42, theme::text});
        float left = 208;
        for (const BlessingInstance* blessing : BlessingsSystemManager::ListVipBlessings()) {
            Frame& pill =
                AddFrame(*this, At(left, 108, 230, 66), frames::pill, theme::ink.WithAlpha(0.6f), 0.72f);
            AddImage(pill, {Left(-4, 66), Middle(66)},
                     blessing->GetModel()->blessingRepresentation.spriteBlessing);
            values.push_back(&AddLabel(pill, {Stretch(62, 14), Stretch()}, "", theme::name, Align::Center));
            left += 248;
        }
    }

    void UpdateVipPanelInformation() {
        vipLevelText->text = fmt::format("AD KING LVL {}", std::floor(GetKingLevel()));
        const auto blessings = BlessingsSystemManager::ListVipBlessings();
        for (std::size_t i = 0; i < values.size(); ++i) values[i]->text = "+" + WritePercent(*blessings[i]);
    }

private:
    Label* vipLevelText = nullptr;
    std::vector<Label*> values;
};

BlessingVipPanel& AddKingsPanel(Parent parent) {
    return AddFrame(parent, {Stretch(28, 28), Top(84, 204)}, frames::panel, kingsGold)
        .GetObject()
        .Add<BlessingVipPanel>();
}

class AdKingWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Ad King", {940, 660}, "icons/crown");
        king = &AddKingsPanel(panel);
        AddParagraph(panel, {Stretch(60, 60), Top(318, 150)},
                     "Every video that you watch, anywhere, brings the next level closer. These bonuses "
                     "never run out.",
                     theme::detail);
        adCounterSlider = &AddSlider(panel, {Stretch(70, 70), Bottom(70, 80)}, theme::special);
        countText = &AddLabel(*adCounterSlider, Fill(8), "", {42, theme::text}, Align::Center);
        Follow(Manager().OnChanged);
    }

    void Refresh() override {
        constexpr float videosAtLevel[] = {0, 10, 50, 100, 150, 200, 250, 300, 350, 400, 500};
        king->UpdateVipPanelInformation();
        const int level = static_cast<int>(GetKingLevel());
        if (level < 0 || level >= BlessingSO::lastVipLevel) {
            adCounterSlider->value = 1;
            countText->text = "Max";
            return;
        }
        const float from = videosAtLevel[level], to = videosAtLevel[level + 1];
        adCounterSlider->value = GetKingLevel() - static_cast<float>(level);
        // Because of rounding, the steps of a level can add up to slightly less than they should. The second
        // level even comes one video late, so the count must not be full before that.
        const float videos = std::floor(from + adCounterSlider->value * (to - from) + 0.01f);
        countText->text = fmt::format("{}/{}", std::min(videos, to - 1), to);
    }

    BlessingVipPanel* king = nullptr;
    Slider* adCounterSlider = nullptr;
    Label* countText = nullptr;
};
const RegisteredWindow<AdKingWindow> adKingWindow("Ad King");

// --- The menu and its button ---

class BlessingsMenu : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Blessings", {1000, 1550}, "icons/blessing");
        king = &AddKingsPanel(panel);
        Button& info = AddInfoButton(*king, "Info", {Right(20, 96), Middle(96)});
        info.OnClick.Add(*this, [] { OpenScreen("Ad King"); });

        float top = 288 + panelGap;
        for (const BlessingInstance* blessing : BlessingsSystemManager::ListMenuBlessings()) {
            Object& card =
                AddFrame(panel, {Stretch(28, 28), Top(top, panelHeight)}, frames::panel, theme::card)
                    .GetObject();
            card.name = blessing->GetModel()->ID;
            blessingMenuPanels.push_back(&card.Add<BlessingMenuPanel>());
            blessingMenuPanels.back()->Build(*blessing->GetModel());
            top += panelHeight + panelGap;
        }
        Follow(Manager().OnChanged);
    }

    void Refresh() override {
        king->UpdateVipPanelInformation();
        const auto blessings = BlessingsSystemManager::ListMenuBlessings();
        for (std::size_t i = 0; i < blessings.size(); ++i)
            blessingMenuPanels[i]->UpdatePanelInformation(*blessings[i]);
    }

    BlessingVipPanel* king = nullptr;
    std::vector<BlessingMenuPanel*> blessingMenuPanels;
};
const RegisteredWindow<BlessingsMenu> blessingsMenu("Blessings");

// One light for each blessing, on while the blessing is active.
class BlessingLights : public LiveView {
    void Build() override {
        float shift = -24;
        for ([[maybe_unused]] const BlessingInstance* blessing :
             BlessingsSystemManager::ListMenuBlessings()) {
            lights.push_back(&AddImage(*this, {Middle(22, shift), Bottom(-4, 22)}, frames::dot));
            shift += 24;
        }
        Follow(Manager().OnChanged);
    }

    void Refresh() override {
        const auto blessings = BlessingsSystemManager::ListMenuBlessings();
        for (std::size_t i = 0; i < lights.size(); ++i) {
            lights[i]->color =
                blessings[i]->isActive ? blessings[i]->GetModel()->blessingRepresentation.color : theme::well;
        }
    }

    std::vector<Image*> lights;
};
const RegisteredPrefab blessingLights("blessing_lights", FurnishWith<BlessingLights>);

}  // namespace
