#include "startup/loading/loading_art.h"

#include "engine/content/content.h"
#include "engine/content/named_asset.h"
#include "engine/interface/screens.h"
#include "engine/interface/view_container.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/canvas_order.h"
#include "widgets/fader_controller.h"

namespace {

const NamedAsset<FaderTipListSO> loadingTips("loading");
constexpr Vec2 townSize = {1440, 1920};

// A row of zombies, from left to right.
struct Row {
    std::vector<const char*> skins;
    float bottom, height;  // of the zombies' boxes; `bottom` is measured from the lower edge of the screen
    Color light;
};
const Row horde[] = {
    {{"shambler_3", "demon_1", "shambler_7", "toxic_2", "shambler_9", "shambler_5", "charger_3",
      "shambler_11", "shambler_1"},
     690,
     400,
     Color::Hex(0x5A4E96)},
    {{"shambler_1", "mech_1", "shambler_4", "shambler_6", "toxic_1", "twin_1", "shambler_2", "charger_1"},
     575,
     455,
     Color::Hex(0x8C7CC4)}};

struct Hero {
    const char *skin, *weapon;
    Place place;
    bool looksBack;
};
constexpr Hero heroes[] = {{"orion", "laser", {Middle(540, -270), Bottom(480, 540)}, true},
                           {"duke", "shotgun", {Middle(540, 280), Bottom(480, 540)}, false},
                           {"rook", "rifle", {Middle(725, -10), Bottom(395, 725)}, false}};

// Adds a part of the town. Screens that are wider than its drawing show it mirrored at both sides.
void AddTown(Parent parent, Span down, const char* picture) {
    for (const float side : {-1.0f, 0.0f, 1.0f}) {
        Image& part = AddImage(parent, {Middle(townSize.x, side * townSize.x), down}, picture);
        if (side != 0) part.GetObject().scale.x = -1;
    }
}

void AddStreet(Parent parent) {
    AddImage(parent, Fill(), "loading/sky").stretched = true;
    AddTown(parent, Top(0, townSize.y), "loading/clouds");
    const Span down = Bottom(0, townSize.y);
    AddTown(parent, down, "loading/street");
    for (const Row& row : horde) {
        for (std::size_t i = 0; i < row.skins.size(); ++i) {
            const float x = (static_cast<float>(i) - static_cast<float>(row.skins.size() - 1) / 2) * 172;
            Box& place = AddBox(parent, {Middle(row.height, x), Bottom(row.bottom, row.height)});
            auto& skin = *FindAsset<ModularZombieSkinSO>(row.skins[i]);
            InterfaceFigure& zombie =
                AddZombiePicture(place.GetObject(), skin, InterfaceFigure::View::WholeBody);
            zombie.color = row.light;
            zombie.isMirrored = x < 0;
        }
    }
    AddTown(parent, down, "loading/haze");
    for (const Hero& hero : heroes) {
        Box& place = AddBox(parent, hero.place);
        AddSoldierPicture(place.GetObject(), *FindAsset<ModularSkinSO>(hero.skin),
                          InterfaceFigure::View::WholeBody, FindAsset<WeaponDrawingSO>(hero.weapon))
            .isMirrored = hero.looksBack;
    }
    AddTown(parent, down, "loading/foot");
    AddLabel(parent, {Middle(1000), Top(150, 200)}, "ROTVANE", {190, theme::number}, Align::Center);
}

}  // namespace

Label& AddLoadingArt(Parent parent) {
    AddStreet(parent);
    Label& loadingText =
        AddLabel(parent, {Middle(600), Bottom(280, 70)}, "Loading", theme::title, Align::Center);
    auto& dots = loadingText.GetObject().Add<FaderText>();
    dots.faderText = &loadingText;
    dots.ActivateEffect();

    Frame& shelf = AddFrame(parent, {Middle(960), Bottom(76, 98)}, frames::panel, theme::panel, 0.72f);
    auto& tip = shelf.GetObject().Add<FaderTipSystem>();
    tip.tips = loadingTips;
    tip.tipText = &AddLabel(shelf, {Stretch(100, 30), Stretch(8, 8)}, "", theme::name);
    tip.tipText->wraps = true;
    AddImage(shelf, {Left(24, 64), Middle(64)}, "icons/bulb");
    tip.ShowTipRandom();
    return loadingText;
}

namespace {

// Keeps the picture only while it is visible, because animating so many figures takes time.
class ArtWhileSeen : public Component {
public:
    void Update() override {
        const bool isSeen = GetObject().Get<ViewContainer>()->GetState() != ViewContainer::State::Hidden;
        if (isSeen && !art) {
            art = AddBox(*this, Fill(), "Town").GetObject();
            AddLoadingArt(*art);
        }
        if (!isSeen && art) Destroy(*art);
    }

private:
    Ref<Object> art;
};

}  // namespace

ViewContainer& BuildLoadingView(Object& parent) {
    Object& canvas = CreateCanvas("Loading view", canvas_order::loading);
    canvas.SetParent(&parent);
    Image& cover = AddImage(canvas, Fill(), "", theme::back);
    cover.receivesTouches = true;
    cover.GetObject().Add<ArtWhileSeen>();
    auto& view =
        cover.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
    view.hideSeconds = 0.1f;  // short, because the cover blocks touches until it is gone
    return view;
}
