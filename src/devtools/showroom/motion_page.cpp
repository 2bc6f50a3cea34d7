// Animations of the interface. Most are started by a button.

#include "devtools/showroom/showroom_page.h"
#include "engine/interface/highlight.h"
#include "engine/interface/screens.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"
#include "widgets/fader_controller.h"
#include "widgets/show_claim_reward_panel_action.h"
#include "widgets/tooltips.h"
#include "widgets/unused/travelers.h"

namespace {

class MotionPage : public ShowroomPage {
    const char* GetTitle() const override { return "Motion"; }

    void Build() override {
        BuildFlights();
        BuildCovers();
        BuildFigures();
    }

    Button& AddTrial(Box& box, int index, const std::string& name) {
        const Place place =
            At(345.0f * static_cast<float>(index % 3), 124.0f * static_cast<float>(index / 3), 333, 110);
        return AddActionButton(box, name, place, theme::action, name);
    }

    void BuildFlights() {
        Box& box = AddSection("What flies, and what it means", 330);
        CounterParts counter = AddCounter(box, "More coins", At(0, 10, 330, 58), "icons/coin");
        counter.amount.text = "1.25B";
        Live(counter.more);
        SimpleTravelerEnd& end = counter.icon.GetObject().Add<SimpleTravelerEnd>();
        end.AddListener([&counter = counter.icon](IdleNumber) { Punch(counter.GetObject(), 0.2f, 0.2f, 2); });
        for (int i = 0; i < 3; ++i) {
            const char* icons[] = {"icons/gem", "icons/key_gold", "icons/energy"};
            AddImage(box, At(420.0f + 120 * i, 0, 90, 90), icons[i]).GetObject().Add<TooltipOrigin>();
        }
        AddLabel(box, At(790, 26, 230, 40), "tap an icon", theme::small);

        Box& trials = AddBox(box, {Stretch(), Top(110, 234)});
        Button& coins = AddTrial(trials, 0, "Coins");
        SimpleTravelerOrigin& origin = coins.GetObject().Add<SimpleTravelerOrigin>();
        coins.OnClick.Add(*this, [&origin, &end] {
            Singleton<GUITravelersManager>::get()->ClaimWithTravelersProcess(origin, end, {}, "icons/coin");
        });
        AddTrial(trials, 1, "Rewards").OnClick.Add(*this, [] {
            std::vector<ObtainedReward> rewards;
            const std::pair<const char*, const char*> lines[] = {{"gems", "500"},         {"gold", "1.5B"},
                                                                 {"pickaxes", "60"},      {"gold_keys", "3"},
                                                                 {"medic_manuals", "25"}, {"parts", "50"}};
            for (const auto& [id, amount] : lines) {
                if (auto* kind = FindAsset<ResourceConfigurationSO>(id)) rewards.emplace_back(kind, amount);
            }
            ShowRewardsObtained(rewards);
        });
        Confetti& confetti = AddConfetti(trials);
        AddTrial(trials, 2, "Confetti").OnClick.Add(confetti, [&confetti] { confetti.Throw(); });
    }

    void BuildCovers() {
        Box& box = AddSection("What covers the screen", 120);
        Button& lesson = AddTrial(box, 0, "Lesson");
        lesson.OnClick.Add(*this, [this, &lesson] {
            if (highlight->IsShown()) return highlight->Dismiss();
            highlight->Show(*lesson.GetObject().Get<Box>());
        });
        AddTrial(box, 1, "Loading").OnClick.Add(*this, [] {
            FaderController* fader = Singleton<FaderController>::get();
            fader->FadeIn(0.5f, [fader] { fader->FadeOut(0.5f, {}, 2); });
        });
        AddTrial(box, 2, "Window").OnClick.Add(*this, [this] { OpenWindow(); });
        highlight = &AddBox(*this, Fill(), "Lesson cover").GetObject().Add<Highlight>();
    }

    void OpenWindow() {
        DrawCurtain(Darkness::Middle, canvas_order::window + 1);
        Object& canvas = CreateCanvas("Window", canvas_order::window + 2);
        const WindowParts window = AddWindow(canvas, "WINDOW", {900, 500}, "icons/info");
        AddParagraph(window.panel, Fill(80), "It springs up, and a curtain dims what lies behind it.");
        window.close.OnClick.Add(*this, [window] {
            DrawCurtain(Darkness::None);
            window.view.Hide();
        });
        window.view.OnHidden.Add(*this, [&canvas] { Destroy(canvas); });
        window.view.Show();
    }

    void BuildFigures() {
        Box& box = AddSection("Figures on a screen", 640);
        const char* const soldiers[] = {"rook", "duke", "ivy", "nana_bo"};
        for (int i = 0; i < 4; ++i) {
            auto* skin = FindAsset<ModularSkinSO>(soldiers[i]);
            if (skin)
                AddSoldierPicture(AddStage(box, i, theme::selected), *skin, InterfaceFigure::View::WholeBody);
        }
        const char* const zombies[] = {"shambler_1", "gremlin_1", "toxic_1", "king"};
        for (int i = 0; i < 4; ++i) {
            auto* skin = FindAsset<ModularZombieSkinSO>(zombies[i]);
            if (skin)
                AddZombiePicture(AddStage(box, i + 4, theme::rare), *skin, InterfaceFigure::View::WholeBody);
        }
    }

    Object& AddStage(Box& box, int index, Color color) {
        const Vec2 corner = {258.0f * static_cast<float>(index % 4), 314.0f * static_cast<float>(index / 4)};
        Frame& stage = AddFrame(box, At(corner.x, corner.y, 244, 300), frames::panel, color);
        return AddBox(stage, Fill(16)).GetObject();
    }

    Highlight* highlight = nullptr;
};

const RegisteredScreen page("Showroom motion", [](Object& screen) { screen.Add<MotionPage>(); });

}  // namespace
