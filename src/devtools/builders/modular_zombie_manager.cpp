// The builder of zombies: families, pieces and motions, shown on a moving figure. The colours are those of
// the skin that was loaded last.

#include <algorithm>
#include <utility>

#include "devtools/builders/builder_pieces.h"
#include "devtools/builders/skin_builder.h"
#include "devtools/pages/builder_scenes.h"
#include "devtools/pages/dev_tools_manager.h"
#include "engine/content/named_asset.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "platform/log.h"
#include "records/visuals/figure_animations.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/enemy_skin_setup_executor.h"
#include "visuals/figure_templates.h"

namespace {

using enum Section::Need;

constexpr float chipHeight = 76, chipGap = 8, twoRows = 2 * chipHeight + chipGap, figureHeight = 580;
constexpr float feetPart = 0.84f;  // where the feet are, as a share of the stage's height
constexpr float backdropSeconds = 0.3f;
constexpr int chipsInRow = 6;
constexpr char headAccessories[] = "Modular/HeadAccessories/",
               torsoAccessories[] = "Modular/TorsoAccessories/";
constexpr char armsAccessories[] = "Modular/ArmsAccessories/", legsAccessories[] = "Modular/LegsAccessories/";

const Section sections[] = {
    {"Skin", "Modular/", Always},
    {"Hair", "Modular/Hair/", Always},
    {"Head 1", headAccessories, Optional},
    {"Head 2", headAccessories, Optional},
    {"Head 3", headAccessories, Optional},
    {"Torso 1", torsoAccessories, Optional},
    {"Torso 2", torsoAccessories, Optional},
    {"Arms 1", armsAccessories, Optional},
    {"Arms 2", armsAccessories, Optional},
    {"Legs", legsAccessories, Optional},
};

constexpr std::pair<std::vector<ModularPieceCategory> ModularZombieSkinSO::*, const char*> accessoryGroups[] =
    {{&ModularZombieSkinSO::HeadAccessories, headAccessories},
     {&ModularZombieSkinSO::TorsoAccessories, torsoAccessories},
     {&ModularZombieSkinSO::ArmsAccessories, armsAccessories},
     {&ModularZombieSkinSO::LegsAccessories, legsAccessories}};

struct Family {
    Family(const char* name, const char* figure, const char* animations)
        : name(name), figure(figure), catalogue(figure), animations(animations) {}

    const char* name;
    std::string figure;
    NamedAsset<ModularZombiePiecesListSO> catalogue;
    NamedAsset<ModularZombieAnimationSO> animations;
};
const Family families[] = {
    {"Shambler", "zombie", "shambler"},
    {"Crawler", "crawler", "shambler"},
    {"Twin", "twin", "shambler"},
    {"Gremlin", "gremlin", "gremlin"},
    {"Charger", "charger", "charger"},
    {"Witch", "witch", "toxic"},
    {"Toxic", "toxic", "toxic"},
    {"Demon", "demon", "charger"},
    {"Mech", "mech", "shambler"},
    {"Ranged shambler", "zombie", "ranged_shambler"},
    {"Ranged twin", "twin", "ranged_shambler"},
    {"Ranged mech", "mech", "ranged_shambler"},
};

const Family* FindFamily(const ModularZombieSkinSO& skin) {
    const auto found = std::ranges::find(families, skin.figure, &Family::figure);
    return found == std::end(families) ? nullptr : found;
}

struct PreviewMotion {
    const char* name;
    void (*play)(EnemyAnimationExecutor& zombie);
};
constexpr PreviewMotion motions[] = {
    {"Idle 1", [](auto& zombie) { zombie.Idle(Force::Yes, 0); }},
    {"Idle 2", [](auto& zombie) { zombie.Idle(Force::Yes, 1); }},
    {"Walk 1", [](auto& zombie) { zombie.Run(Force::Yes, 0); }},
    {"Walk 2", [](auto& zombie) { zombie.Run(Force::Yes, 1); }},
    {"Walk 3", [](auto& zombie) { zombie.Run(Force::Yes, 2); }},
    {"Show Off", [](auto& zombie) { zombie.ShowOff(Play::Looped); }},
    {"Attack 1", [](auto& zombie) { zombie.Attack(0, Play::Looped); }},
    {"Attack 2", [](auto& zombie) { zombie.Attack(1, Play::Once); }},
    {"Attack 3", [](auto& zombie) { zombie.Attack(2, Play::Looped); }},
    {"Death 1", [](auto& zombie) { zombie.Death(0, Play::Looped); }},
    {"Death 2", [](auto& zombie) { zombie.Death(1, Play::Looped); }},
};

Place PlaceChip(int index) {
    const int row = index / chipsInRow;
    return {Column(index % chipsInRow, chipsInRow),
            Top(static_cast<float>(row) * (chipHeight + chipGap), chipHeight)};
}

// Draws the layers of a place, each scaled to cover the box.
class Backdrop : public Drawable {
public:
    explicit Backdrop(std::vector<std::string> layers) : layers(std::move(layers)) {}

    void Draw(Painter& painter, Rect area) override {
        for (const std::string& layer : layers) {
            const Picture& picture = FindPicture(layer);
            const Vec2 drawn = picture.drawing.size;
            const Vec2 size = drawn * std::max(area.size.x / drawn.x, area.size.y / drawn.y);
            painter.Draw(picture, {{area.Center().x - size.x / 2, area.End().y - size.y}, size}, color);
        }
    }

private:
    std::vector<std::string> layers;
};

class ModularZombieManager : public SkinBuilder {
public:
    void Wake() override {
        const Parts parts =
            BuildScreen({"Zombie builder", modularZombieScene, sections, 5, twoRows, twoRows});
        BuildStage(parts.stage);
        for (int i = 0; i < std::ssize(families); ++i) {
            Button& button = AddChip(parts.above, families[i].name, PlaceChip(i));
            button.GetObject().GetInChildren<Label>()->wraps = true;
            button.OnClick.Add(*this, [this, i] { ChooseFamily(families[i]); });
            bodyButtons.push_back(&button);
        }
        for (int i = 0; i < std::ssize(motions); ++i) {
            AddChip(parts.below, motions[i].name, PlaceChip(i), theme::action).OnClick.Add(*this, [this, i] {
                motions[i].play(*zombie);
                animationName->text = motions[i].name;
            });
        }
        AddChip(parts.below, "Colours", PlaceChip(std::size(motions)), theme::rare)
            .OnClick.Add(*this, [this] { Rebuild({}); });
        wardrobe->OnChanged.Add(*this, [this] { Rebuild(colorIndexList); });
        ChooseFamily(families[0]);
    }

private:
    // --- The screen ---

    void BuildStage(Box& stage) {
        AddFrame(stage, Fill(), frames::panel, theme::panel, 0.72f);
        Box& place = AddBox(stage, Fill(14));
        place.clips = true;
        place.GetObject().Add<Backdrop>(
            std::vector<std::string>{"city/sky", "city/far", "city/mid", "city/near", "city/ground"});
        beachMap = &place.GetObject().Add<Backdrop>(std::vector<std::string>{"beach/beach"});
        stand = &AddBox(place, {Middle(figureHeight), {feetPart, -figureHeight, feetPart, 0}}, "Preview");

        cityMapButton = &AddChip(stage, "City", At(28, 28, 150, chipHeight));
        beachMapButton = &AddChip(stage, "Beach", At(28, 28 + chipHeight + chipGap, 150, chipHeight));
        cityMapButton->OnClick.Add(*this, [this] { ChooseBackdrop(*cityMapButton); });
        beachMapButton->OnClick.Add(*this, [this] { ChooseBackdrop(*beachMapButton); });
        ChooseBackdrop(*cityMapButton);

        const Place corner = {Right(28, 150), Top(28, chipHeight)};
        hideUI = &AddChip(stage, "Hide", corner);
        showUI = &AddChip(stage, "Show", corner, theme::selected);
        animationName = &AddLabel(AddBox(stage, {Stretch(40, 40), Bottom(50, 90)}, "Animation name"), Fill(),
                                  "", {72, theme::text}, Align::Center);
        hideUI->OnClick.Add(*this, [this] { SwitchControls(*hideUI); });
        showUI->OnClick.Add(*this, [this] { SwitchControls(*showUI); });
        SwitchControls(*showUI);
    }

    void ChooseBackdrop(const Button& chosen) {
        for (Button* button : {cityMapButton, beachMapButton}) LightChip(*button, button == &chosen);
        tween::Kill(*beachMap);
        tween::To(*beachMap, &Backdrop::color, Color().WithAlpha(&chosen == beachMapButton ? 1 : 0),
                  backdropSeconds);
    }

    void SwitchControls(const Button& pressed) {
        const bool areShown = &pressed == showUI;
        ShowControls(areShown);
        hideUI->GetObject().SetActive(areShown);
        showUI->GetObject().SetActive(!areShown);
        animationName->GetObject().GetParent()->SetActive(!areShown);
    }

    // --- Family and pieces ---

    void ChooseFamily(const Family& chosen) {
        family = &chosen;
        for (std::size_t i = 0; i < bodyButtons.size(); ++i)
            LightChip(*bodyButtons[i], &families[i] == family);
        BorrowLackingColors();
        DestroyChildren(stand->GetObject());
        Object& figure = AddBox(*stand, Fill()).GetObject();
        preview = &figure.Add<InterfaceFigure>(family->figure);
        figure.Add<EnemySkinSetupExecutor>();
        zombie = &figure.Add<EnemyAnimationExecutor>();
        wardrobe->SetCatalogue(family->catalogue->ModularCategoryPiecesList);
        zombie->Idle(Force::Yes);
    }

    // Takes colours that the loaded skin lacks from the family's own skins. For example, some shamblers have
    // none for a demon's wings.
    void BorrowLackingColors() {
        for (const ModularZombieSkinSO* skin : AllAssets<ModularZombieSkinSO>()) {
            if (skin->figure != family->figure) continue;
            for (std::size_t key = 0; key < skin->colors.size(); ++key) {
                if (auxModularSkinSO.colors[key].empty()) auxModularSkinSO.colors[key] = skin->colors[key];
            }
        }
    }

    // Without indexes, the zombie gets the first colour of each group, and random eyes.
    void Rebuild(const std::vector<int>& colorIndexes) {
        Compose(auxModularSkinSO);
        for (const ModularPieceCategory& piece : ListPieces(auxModularSkinSO)) LogInfo(piece.FullName());
        const Force standUp = zombie->IsDead ? Force::Yes : Force::No;
        zombie->SetSkeleton(preview->figure, &auxModularSkinSO, family->animations, colorIndexes,
                            FollowGameSpeed::Yes);
        zombie->Idle(standUp);
        Bounce();
    }

    // Sets the figure as well, because no other figure can wear these pieces.
    void Compose(ModularZombieSkinSO& skin) const {
        skin.figure = family->figure;
        skin.Skin = wardrobe->GetPiece("Modular/");
        skin.Hair = wardrobe->GetPiece("Modular/Hair/");
        for (const auto& [group, categoryID] : accessoryGroups)
            skin.*group = wardrobe->GetAccessories(categoryID);
        skin.ModularPiecesColor = wardrobe->GetBindings();
    }

    static std::vector<ModularPieceCategory> ListPieces(const ModularZombieSkinSO& skin) {
        std::vector pieces = {skin.Skin, skin.Hair};
        for (const auto& [group, categoryID] : accessoryGroups)
            pieces.insert(pieces.end(), (skin.*group).begin(), (skin.*group).end());
        return pieces;
    }

    // --- The target ---

    ModularZombieSkinSO& GetTarget() const { return static_cast<ModularZombieSkinSO&>(*target); }

    // Leaves out the bosses, which are drawn in one piece.
    std::vector<Asset*> ListTargets() const override {
        std::vector<Asset*> skins;
        for (ModularZombieSkinSO* skin : AllAssets<ModularZombieSkinSO>()) {
            if (FindFamily(*skin)) skins.push_back(skin);
        }
        return skins;
    }

    void AddPortrait(Object& box, Asset& skin) const override {
        AddZombiePicture(box, static_cast<ModularZombieSkinSO&>(skin), InterfaceFigure::View::WholeBody);
    }

    void ChooseBodyOfTarget() override { ChooseFamily(*FindFamily(GetTarget())); }

    int ReadTarget() override {
        auxModularSkinSO.colors = GetTarget().colors;
        return wardrobe->Load(ListPieces(GetTarget()));
    }

    void WriteTarget() override {
        Compose(GetTarget());
        GetTarget().colors = auxModularSkinSO.colors;
    }

    ModularZombieSkinSO auxModularSkinSO;  // the skin of the preview
    const std::vector<int> colorIndexList = std::vector<int>(zombieColorKeys.size(), 0);
    const Family* family = nullptr;

    EnemyAnimationExecutor* zombie = nullptr;
    Box* stand = nullptr;
    Backdrop* beachMap = nullptr;  // drawn over the city
    std::vector<Button*> bodyButtons;
    Button *cityMapButton = nullptr, *beachMapButton = nullptr, *hideUI = nullptr, *showUI = nullptr;
    Label* animationName = nullptr;
};

const RegisteredScreen builder(
    "Zombie builder", [](Object& screen) { screen.Add<ModularZombieManager>(); }, canvas_order::builder);

}  // namespace
