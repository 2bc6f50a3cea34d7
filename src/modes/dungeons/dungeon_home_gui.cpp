#include "modes/dungeons/dungeon_home_gui.h"

#include <algorithm>

#include "battle/campaign/victory_vfx.h"
#include "battle/fight_scene.h"
#include "engine/interface/screens.h"
#include "modes/dungeons/dungeon_pieces.h"
#include "modes/dungeons/dungeon_run.h"
#include "player/resources_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/live_view.h"
#include "widgets/main_screen_places.h"
#include "widgets/sign_buttons.h"

namespace {

constexpr float usualHeight = 1920, heightForLargest = 2400;  // pictures grow between these screen heights

void AddTopBar(Object& canvas, DungeonRun& run, const std::string& title) {
    AddCaption(canvas, title, {Middle(640), Top(16, 62)}, theme::title);
    Button& forceExitButton = AddCrossButton(canvas, "Back", {Right(20, 92), Top(20, 92)});
    forceExitButton.OnClick.Add(run, &DungeonRun::ForceExitDungeon);

    auto& victory = AddBox(canvas, {Stretch(), Top(0, fightHeight)}, "Victory").GetObject().Add<VictoryVFX>();
    run.OnWon.Add(victory, &VictoryVFX::StartVictorySequence);
}

class KeyRow : public LiveView {
public:
    explicit KeyRow(const DungeonSO& dungeon) : dungeon(dungeon) {}

private:
    void Build() override {
        keys = &AddEntryCounter(*this, At(36, purseTop, 220, 58));
        AddKeyTimer(*keys, *this, At(284, purseTop, 480, 58));
        Follow(GetWallet().OnResourcesUpdate);
    }
    void Refresh() override { keys->Show(dungeon); }

    const DungeonSO& dungeon;
    EntryCounter* keys = nullptr;
};

}  // namespace

Box& AddDungeonHomeGUI(DungeonRun& run, const std::string& title) {
    // This canvas is behind the skill bar.
    Object& canvas = CreateCanvas("Dungeon", canvas_order::fightCover);
    AddPlain(canvas, {Stretch(), Stretch(fightHeight, 0)}, theme::back);
    AddImage(canvas, {Stretch(), Top(fightHeight, 6)}, "", theme::ink);
    AddTopBar(canvas, run, title);
    canvas.Add<KeyRow>(run.GetDungeon());

    Frame& panel =
        AddFrame(canvas, {Stretch(12, 12), Stretch(belowSkills + 12, 14)}, frames::panel, theme::bar);
    return AddBox(panel, {Middle(1000), Stretch(28, 28)}, "Progress");
}

float GetDungeonPictureScale() {
    const float share = (GetScreenSize().y - usualHeight) / (heightForLargest - usualHeight);
    return 1 + std::clamp(share, 0.0f, 1.0f) / 2;
}
