// The window for a defeated player: a few random tips below a picture of the fallen soldier.

#include "engine/content/named_asset.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "framework/serializable_data_asset.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/simple_panel.h"

class DefeatTipSO : public SerializableDataAsset {
public:
    std::string icon, message;

    void Fields(FieldList& fields) override {
        SerializableDataAsset::Fields(fields);
        fields("icon", icon);
        fields("message", message);
    }
};

namespace {

const AssetClasses<DefeatTipSO> tipClasses;

constexpr int tipsShown = 4;

using Look = NamedAsset<ModularZombieSkinSO>;
struct Winner {
    Look look;
    float x;  // from the middle; zombies on the left are mirrored, to face the soldier
};
const Winner winners[] = {{Look("shambler_1"), -316}, {Look("shambler_2"), 180}, {Look("shambler_3"), 344}};

class DefeatTipsWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Defeated", {992, 1324}, "icons/skull", theme::danger);
        BuildScene(AddFrame(panel, {Stretch(30, 30), Top(82, 378)}, frames::panel, Color::Hex(0x8A73AF)));
        for (int i = 0; i < tipsShown; ++i) {
            Frame& row =
                AddFrame(panel, {Stretch(30, 30), Top(486 + 152 * i, 136)}, frames::panel, theme::card);
            lines.push_back({&AddImage(row, {Left(30, 96), Middle(96)}, ""),
                             &AddLabel(row, {Stretch(158, 30), Stretch(10, 10)}, "", theme::name)});
            lines.back().message->wraps = true;
        }
        Button& back = AddButton(panel, "Back to the fight", {Stretch(86, 86), Bottom(42, 164)}, theme::buy);
        AddCaption(back, "Back to the fight", Fill(14), theme::title);
        CloseOn(back);
        touchDelay = 1;  // nobody should close it unread
    }

    // The soldier on the ground, and the zombies that beat him.
    void BuildScene(Frame& scene) {
        AddImage(scene, Fill(11), "defeat/street").stretched = true;
        for (const Winner& winner : winners) {
            Object& place = AddBox(scene, {Middle(240, winner.x), Bottom(40, 270)}).GetObject();
            AddZombiePicture(place, *winner.look, InterfaceFigure::View::WholeBody).isMirrored = winner.x < 0;
        }
        fallen = &AddBox(scene, {Middle(270, -30), Bottom(20, 260)}).GetObject();
        for (int i = 0; i < 3; ++i) {
            Object& star =
                AddImage(AddBox(scene, At(250 + 62 * i, i == 1 ? 140 : 170, 52, 52)), Fill(), "icons/star")
                    .GetObject();
            tween::MoveLocalY(star, -14, 0.4f + 0.08f * i).SetEase(Ease::InOutSine).Yoyo();
        }
    }

    void Opened() override {
        ShowFallenHero();
        std::vector<DefeatTipSO*> tips = AllAssets<DefeatTipSO>();
        for (const Line& line : lines) {
            line.message->GetObject().GetParent()->SetActive(!tips.empty());
            if (tips.empty()) continue;
            const auto tip = tips.begin() + RandomInt(0, static_cast<int>(tips.size()));
            line.icon->picture = (*tip)->icon;
            line.message->text = (*tip)->message;
            tips.erase(tip);
        }
    }

    void ShowFallenHero() {
        DestroyChildren(*fallen);
        ModularSkinSO& skin = *GetPlayerData()->currentPlayerCharacter->GetModel()->modularSkinSO;
        AddSoldierPicture(AddBox(*fallen, Fill()).GetObject(), skin, InterfaceFigure::View::WholeBody)
            .figure.tracks.Set(0, "ANIM_Death", Play::Once);
    }

    struct Line {
        Image* icon;
        Label* message;
    };
    std::vector<Line> lines;
    Object* fallen = nullptr;
};

const RegisteredWindow<DefeatTipsWindow> defeat("Defeat");

}  // namespace
