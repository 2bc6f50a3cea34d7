// The VIP bar beside the portrait, and the window that it opens, with a page for each level.

#include <fmt/format.h>

#include <algorithm>

#include "characters/gear/optimize_equipment_action.h"
#include "engine/objects/tween.h"
#include "records/liveops/vip.h"
#include "widgets/celebration.h"
#include "widgets/simple_panel.h"

namespace {

constexpr Color benefitRow = Color::Hex(0x5B66A8);
constexpr Color bannerColor = Color::Hex(0x6B44AE);
constexpr Color noBenefit = Color::Hex(0xFF7C7C);
constexpr float rowHeight = 108, rowStep = 118;
constexpr float dotSize = 28, dotStep = 33;

// Shows the player's VIP level on a shield, and his progress to the next one.
class VipProgress {
public:
    void Build(Parent parent, const Place& shield, const Place& bar, float textSize) {
        vipLevelSlider = &AddSlider(parent, bar, theme::rare);
        vipLevelSlider->wellColor = theme::back;
        vipLevelSlider->rim = 5;
        vipSliderText = &AddLabel(*vipLevelSlider, {Stretch(24, 8), Stretch()}, "", {textSize, theme::text},
                                  Align::Center);
        Image& picture = AddImage(parent, shield, "icons/vip_badge");
        vipLevelText =
            &AddLabel(picture, {Stretch(), Stretch(0, 6)}, "", {textSize * 1.3f, theme::text}, Align::Center);
    }

    void Refresh() {
        const VIPLevelSO& level = GetVipLevel();
        const std::vector<VIPLevelSO*> levels = AllAssets<VIPLevelSO>();
        const auto next = std::ranges::find(levels, level.numericLevelRepresentation + 1,
                                            &VIPLevelSO::numericLevelRepresentation);
        const bool isHighest = next == levels.end();
        vipLevelText->text = std::to_string(level.numericLevelRepresentation);
        vipLevelSlider->minimum = isHighest ? 0 : level.maxExperience;
        vipLevelSlider->maximum = isHighest ? 1 : (*next)->maxExperience;
        vipLevelSlider->value = isHighest ? 1 : GetVipExperience();
        vipSliderText->text =
            isHighest ? "MAX" : fmt::format("{}/{}", GetVipExperience(), (*next)->maxExperience);
    }

private:
    Label* vipLevelText = nullptr;
    Label* vipSliderText = nullptr;
    Slider* vipLevelSlider = nullptr;
};

class VIPSystemGUI : public LiveView {
    void Build() override {
        Button& vipInfoButton = AddBareButton(*this, "VIP", At(126, 68, 192, 56));
        progress.Build(vipInfoButton, At(-6, 0, 56, 56), {Stretch(20, 0), Middle(38)}, 22);
        vipInfoButton.OnClick.Add(*this, [] { OpenScreen("VIP levels"); });
        Follow(OnVipCalculated());
    }
    void Refresh() override { progress.Refresh(); }

    VipProgress progress;
};

struct Benefit {
    const char* icon;
    const char* name;
    int VIPLevelSO::* amount;  // null for the benefit that is only switched on or off
};
constexpr Benefit benefits[] = {
    {"icons/gate", "Dungeon Ads Limit", &VIPLevelSO::extraDungeonAds},
    {"icons/pickaxe", "Mine Pickaxes Limit", &VIPLevelSO::extraMinePickaxes},
    {"icons/wand", "Optimize Button", nullptr},
    {"icons/wheel", "VIP Roullete Spins", &VIPLevelSO::vipRoulettePulls},
    {"icons/energy", "Energy Limit", &VIPLevelSO::extraSpecialOpsEnergy},
};

class VIPSystemBenefitsGUI : public ISimplePanel {
    void Build() override {
        darkness = Darkness::Strong;
        Frame& panel = MakeWindow("VIP", {1000, 1250}, "icons/vip", theme::rare);
        Frame& banner = AddFrame(panel, {Stretch(36, 36), Top(84, 210)}, frames::panel, bannerColor);
        AddRaysWithin(banner, {Left(-58, 320), Middle(320)});
        progress.Build(banner, {Left(20, 180), Middle(180)}, {Stretch(220, 36), Top(40, 80)}, 44);
        hint = &AddLabel(banner, {Stretch(220, 36), Top(132, 46)}, "Purchases raise your VIP level.",
                         {32, theme::text}, Align::Center);
        Frame& page = AddFrame(panel, {Stretch(36, 36), Top(312, 902)}, frames::panel, theme::card);
        Frame& plate = AddFrame(page, {Middle(342), Top(24, 98)}, frames::panel, theme::well);
        levelText = &AddLabel(plate, Fill(10), "", {50, theme::number}, Align::Center);
        levelText->GetObject().name = "Level";
        for (const Benefit& benefit : benefits) AddBenefit(page, benefit);
        prevButton = &AddPager(page, "Previous", Left(24, 210), "icons/page_left", -1);
        nextButton = &AddPager(page, "Next", Right(24, 210), "icons/page_right", 1);
        AddDots(page);

        OnVipCalculated().Add(*this, &VIPSystemBenefitsGUI::ShowOwnLevel);
        Follow(OnVipCalculated());
    }

    void AddBenefit(Parent page, const Benefit& benefit) {
        const float top = 146 + rowStep * static_cast<float>(benefitTexts.size());
        Frame& row = AddFrame(page, {Stretch(24, 24), Top(top, rowHeight)}, frames::panel, benefitRow, 0.72f);
        row.GetObject().name = benefit.name;
        AddImage(row, {Left(22, 84), Middle(84)}, benefit.icon);
        AddLabel(row, {Stretch(122, 240), Stretch()}, benefit.name);
        Frame& value = AddFrame(row, {Right(16, 214), Middle(74)}, frames::disc, theme::well);
        benefitTexts.push_back(
            &AddLabel(value, {Stretch(18, 18), Stretch()}, "", {44, theme::text}, Align::Center));
    }

    Object& AddPager(Parent page, const char* name, Span across, const char* icon, int step) {
        Button& button = AddButton(page, name, {across, Bottom(30, 120)}, theme::action);
        AddImage(button, {Middle(64), Middle(64, -4)}, icon);
        button.OnClick.Add(*this, [this, step] { Turn(step); });
        return button.GetObject();
    }

    void AddDots(Parent page) {
        const float middle = static_cast<float>(vipLevels.size() - 1) / 2;
        for (std::size_t i = 0; i < vipLevels.size(); ++i) {
            const Place place = {Middle(dotSize, (static_cast<float>(i) - middle) * dotStep),
                                 Bottom(76, dotSize)};
            dots.push_back(&AddImage(page, place, frames::dot));
        }
    }

    void Opened() override { ShowOwnLevel(); }
    void ShowOwnLevel() { shown = GetVipLevel().numericLevelRepresentation; }

    void Turn(int step) {
        shown += step;
        Refresh();
        for (Label* text : benefitTexts) {
            text->GetObject().scale = {1, 0};
            tween::Scale(text->GetObject(), 1, 0.2f).SetEase(Ease::OutBack);
        }
    }

    void Refresh() override {
        progress.Refresh();
        const int last = static_cast<int>(vipLevels.size()) - 1;
        hint->GetObject().SetActive(&GetVipLevel() != vipLevels[last]);
        shown = std::clamp(shown, 0, last);
        const VIPLevelSO& level = *vipLevels[shown];
        levelText->text = fmt::format("Level {}", level.numericLevelRepresentation);
        prevButton->SetActive(shown > 0);
        nextButton->SetActive(shown < last);
        for (int i = 0; i <= last; ++i) dots[i]->color = i == shown ? theme::number : theme::disabled;
        for (std::size_t i = 0; i < benefitTexts.size(); ++i)
            ShowBenefit(*benefitTexts[i], benefits[i], level);
    }

    static void ShowBenefit(Label& text, const Benefit& benefit, const VIPLevelSO& level) {
        const bool isGiven =
            benefit.amount ? level.*benefit.amount != 0 : OptimizeEquipmentAction::IsAllowed(level);
        text.text = benefit.amount ? fmt::format("+{}", level.*benefit.amount)
                    : isGiven      ? "Enabled"
                                   : "Disabled";
        text.color = isGiven ? theme::betterNumber : noBenefit;
    }

    const std::vector<VIPLevelSO*> vipLevels = AllAssets<VIPLevelSO>();  // entry N is level N
    int shown = 0;

    VipProgress progress;
    Label *levelText = nullptr, *hint = nullptr;
    std::vector<Label*> benefitTexts;
    std::vector<Image*> dots;
    Object* prevButton = nullptr;
    Object* nextButton = nullptr;
};

const RegisteredScreen vipBar(
    "VIP bar", [](Object& screen) { screen.Add<VIPSystemGUI>(); }, canvas_order::fightDisplays);
const RegisteredWindow<VIPSystemBenefitsGUI> vipLevels("VIP levels");

}  // namespace
