#include "widgets/main_buttons.h"

#include <algorithm>

#include "engine/interface/window_names.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/lock_cover.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

const AssetClasses<MainButtonSO> mainButtonClasses;

constexpr float buttonSize = 84;
constexpr float fromScreenEdge = 20;
constexpr float reachBelowShelf = 16;  // where buttons on the shelf still take touches
constexpr float badgeSize = 34;
constexpr float arrivalSeconds = 0.5f;
constexpr Color glass = theme::back.WithAlpha(0.72f);

struct Edge {
    MainSide side;
    const char* name;
    Place place;
    int columns;
    Vec2 gap, rim;
};
constexpr Edge edges[] = {
    {MainSide::Left, "Left edge", At(fromScreenEdge, 150, buttonSize, buttonSize), 1, {0, 12}, {}},
    {MainSide::Right, "Right edge", {Right(fromScreenEdge, buttonSize), Top(22, buttonSize)}, 1, {0, 16}, {}},
    {MainSide::Shelf, "Shelf", {Left(124, buttonSize), Top(150, buttonSize)}, 0, {8, 0}, {12, 0}},
};

// One edge of the fight, with its unlocked buttons in a line.
class SideButtons : public Component {
public:
    explicit SideButtons(const Edge& edge) : edge(edge) {}

    void Wake() override {
        if (edge.side == MainSide::Shelf) shelf = &GetObject().Add<Frame>();
        if (shelf) {
            shelf->picture = frames::flat;
            shelf->color = glass;
            shelf->cornerScale = 0.72f;
        }
        for (const MainButtonSO* content : ListMainButtons(edge.side))
            buttons.push_back({content, &AddSideButton(*content)});
    }
    void Start() override {
        for (const auto& [content, object] : buttons) object->SetActive(content->IsOpen());
        ShowShelf();
        StartRoutine(Watch());
    }

private:
    Object& AddSideButton(const MainButtonSO& content) {
        const Place place = At(0, 0, buttonSize, buttonSize);
        const bool isRaised = content.color.a > 0;
        Button& button = isRaised ? AddButton(*this, content.ID, place, content.color)
                                  : AddBareButton(*this, content.ID, place);
        AddTouchArea(button, FindReach());
        if (!isRaised && !shelf) AddFrame(button, Fill(), frames::flat, glass, 0.6f);
        if (!content.icon.empty())
            AddImage(button, isRaised ? Place{Middle(60), Middle(60, -4)} : Fill(8), content.icon);
        if (content.view)
            Create("View", &button.GetObject(), [&](Object& view) {
                view.Add<Box>().SetPlace(Fill());
                content.view.Furnish(view);
            });
        AddNamedBadge(button, content.ID + " video", badgeSize, Badge::Video);
        AddNamedBadge(button, content.ID, badgeSize);
        if (!content.screen.empty()) button.OnClick.Add(*this, [&content] { OpenScreen(content.screen); });
        return button.GetObject();
    }

    // Neighbours meet in the middle of their gap. Those beside the fight also reach the edge of the screen.
    Place FindReach() const {
        const Vec2 half = edge.gap * 0.5f;
        if (shelf) return {Stretch(-half.x, -half.x), Stretch(0, -reachBelowShelf)};
        return {Stretch(-fromScreenEdge, -fromScreenEdge), Stretch(-half.y, -half.y)};
    }

    Routine Watch() {
        for (;;) {
            co_await Seconds(lockCheckSeconds);
            for (const auto& [content, object] : buttons) {
                if (content->IsOpen() == object->IsActiveItself()) continue;
                object->SetActive(!object->IsActiveItself());
                ShowShelf();
                SpringFrom(*object, 0, arrivalSeconds);
            }
        }
    }

    void ShowShelf() {
        if (shelf)
            shelf->SetEnabled(std::ranges::any_of(buttons, &Object::IsActiveItself, &SideButton::object));
    }

    struct SideButton {
        const MainButtonSO* content;
        Object* object;
    };
    const Edge& edge;
    Frame* shelf = nullptr;
    std::vector<SideButton> buttons;
};

}  // namespace

void MainButtonSO::Fields(FieldList& fields) {
    fields("screen", screen);
    fields("icon", icon);
    fields("color", color);
    fields("side", side);
    fields("rank", rank);
    fields("lock", lock);
    fields.Optional("view", view);
}

void MainButtonSO::Check(const ContentComplaint& complain) const {
    if (screen.empty() && !view) complain("needs a screen or a view");
    if (!screen.empty()) CheckWindowName(complain, "screen", screen);
    if (icon.empty() && !view) complain("needs an icon or a view");
}

std::vector<MainButtonSO*> ListMainButtons(MainSide side) {
    std::vector<MainButtonSO*> buttons = AllAssets<MainButtonSO>();
    std::erase_if(buttons, [side](const MainButtonSO* button) { return button->side != side; });
    std::ranges::sort(buttons, {}, &MainButtonSO::rank);
    return buttons;
}

void BuildSideButtons() {
    CreateCanvas("Side buttons", canvas_order::fightDisplays, [](Object& canvas) {
        for (const Edge& edge : edges) {
            Object& object = AddBox(canvas, edge.place, edge.name).GetObject();
            Arrange& arrange = object.Add<Arrange>();
            arrange.columns = edge.columns;
            arrange.gap = edge.gap;
            arrange.rim = edge.rim;
            arrange.fits = edge.side == MainSide::Shelf;
            object.Add<SideButtons>(edge);
        }
    });
}
