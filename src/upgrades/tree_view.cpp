/*
 * Shows upgrade nodes as buttons on a tall sheet inside a scroll list, joined by lines to the
 * nodes they need. The first Show calls LayOut, which makes one NodeView per node and sets the
 * sheet's height; each Show then updates the views and rebuilds the lines. An index into the nodes
 * is also an index into views, and OnSelectNode sends that same index. Scrolling to a node and
 * playing its particles read views, so Show has to come first.
 */
#include "upgrades/tree_view.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"
#include "widgets/stroke.h"

namespace {

constexpr float nodeSize = 196;
constexpr float rowHeight = 236, columnWidth = 390;
constexpr float rim = 150;  // from the top or bottom of the sheet to the middle of the nearest row
constexpr float lineWidth = 12;
constexpr Color closedLine = Color::Hex(0x505889);
constexpr Color closedNode = Color::Hex(0x4A5080);
constexpr Color closedIcon = Color::Hex(0x8088B8, 0.75f);

}  // namespace

std::string TreeNode::WriteLevel() const {
    return isInfinite ? std::to_string(level) : fmt::format("{}/{}", level, maxLevel);
}

class TreeView::Lines : public Drawable {
public:
    // The ends belong to the sheet. A line only points at them, and Draw reads their positions
    // anew each time.
    struct Line {
        Object *from, *to;
        Color color;
    };
    std::vector<Line> lines;

    void Draw(Painter& painter, Rect) override {
        for (const auto& [from, to, color] : lines) {
            // The ink stroke is 10 wider and goes first, so 5 of it stays visible on either side
            // as an outline.
            DrawStroke(painter, from->position.Flat(), to->position.Flat(), lineWidth + 10, theme::ink);
            DrawStroke(painter, from->position.Flat(), to->position.Flat(), lineWidth, color);
        }
    }
};

class TreeView::NodeView : public Component {
public:
    void Build(const Look& look, const TreeNode& node) {
        mark = &AddBox(*this, Fill()).GetObject();
        Image& light = AddGlow(*mark, Fill(-70), theme::number.WithAlpha(0.6f));
        // The glow swings back and forth between 0.6 and 0.25 alpha for as long as the tween runs.
        tween::To(light, &Image::color, theme::number.WithAlpha(0.25f), 0.9f).SetEase(Ease::InOutSine).Yoyo();
        AddImage(*mark, Fill(), look.ring, theme::number);
        face = &AddImage(*this, Fill(), look.node);
        icon = &AddImage(*this, {Middle(100), Middle(100, -6)}, node.icon);
        progress = &AddSlider(*this, {Middle(140), Bottom(-6, 50)}, theme::buy);
        level = &AddLabel(*progress, Fill(4), "", {31, theme::text}, Align::Center);
        Box& corner = AddBox(*this, Fill(26));
        padlock = &AddImage(corner, {Right(-16, 50), Top(-10, 50)}, "icons/lock").GetObject();
        alarm = &AddBadge(corner, Badge::Alert, 42);

        sparks = &AddBox(*this, Center(10, 10), "Sparks").GetObject().Add<ParticleImage>();
        sparks->picture = "icons/star";
        sparks->size = {44, 44};
        sparks->burst = 10;
        sparks->seconds = 0.55f;
        sparks->speed = 520;
        sparks->gravity = 900;
    }

    void Show(const TreeNode& node, bool isSelected) {
        // The node was unlocked while it was visible.
        if (isShown && node.isUnlocked && padlock->IsActiveItself()) Jump(0.35f);
        // The check above has to come before this line and before the padlock changes: it compares
        // the padlock's state from the last call with the new data. On the first call isShown is
        // still false, so nodes that are already unlocked don't jump when the tree opens.
        isShown = true;
        mark->SetActive(isSelected);
        padlock->SetActive(!node.isUnlocked);
        alarm->SetActive(node.hasAlarm);
        face->color = node.isUnlocked ? node.color : closedNode;
        icon->color = node.isUnlocked ? Color{} : closedIcon;
        // Level 3 of 10 fills 0.3 of the bar. Without the casts, the integer division would give 0
        // until the last level. An endless node has no share to show, so its bar stays empty.
        progress->value =
            node.isInfinite ? 0 : static_cast<float>(node.level) / static_cast<float>(node.maxLevel);
        progress->color = node.IsFull() ? theme::special : theme::buy;
        level->text = (node.isInfinite ? "<sprite=icons/infinity> " : "") + node.WriteLevel();
        level->color = node.isUnlocked ? theme::text : theme::mutedText;
    }

    void Jump(float amount) { Punch(GetObject(), amount, 0.3f); }

    ParticleImage* sparks = nullptr;

private:
    bool isShown = false;
    Object *mark = nullptr, *padlock = nullptr, *alarm = nullptr;
    Image *face = nullptr, *icon = nullptr;
    Slider* progress = nullptr;
    Label* level = nullptr;
};

void TreeView::Wake() {
    auto& wallpaper = AddBox(*this, Fill(), "Wallpaper").GetObject().Add<Pattern>();
    wallpaper.picture = look.wallpaper;
    wallpaper.tileSize = {150, look.growth == Growth::Upwards ? 260.0f : 150.0f};
    wallpaper.color = Color{}.WithAlpha(0.05f);

    const ScrollParts list = AddScrollList(*this, Fill());
    scroll = &list.view;
    // The height is 0 here, because the number of rows is not known until LayOut.
    sheet = &AddBox(list.content, {Stretch(), Top(0, 0)}, "Sheet");
    lines = &sheet->GetObject().Add<Lines>();
}

void TreeView::LayOut(const std::vector<TreeNode>& nodes) {
    // The highest levelInTree is the number of rows. There has to be at least one node, since the
    // maximum of an empty range is undefined.
    const int rows = std::ranges::max(nodes, {}, &TreeNode::levelInTree).levelInTree;
    // Four rows have three gaps between them: 2 * 150 + 3 * 236 = 1008.
    sheet->SetPlace({Stretch(), Top(0, 2 * rim + rowHeight * static_cast<float>(rows - 1))});
    for (const TreeNode& node : nodes) {
        // levelInTree counts from 1. With four rows, level 1 is 3 rows from the top if the tree
        // grows upwards, and 0 if it grows downwards.
        const int fromTop = look.growth == Growth::Upwards ? rows - node.levelInTree : node.levelInTree - 1;
        // Half the node is taken off to get from its middle to its top edge. In the fourth row
        // from the top, that is 150 + 708 - 98 = 760.
        const float top = rim + rowHeight * static_cast<float>(fromTop) - nodeSize / 2;
        Button& button = AddBareButton(*sheet, node.name,
                                       {Middle(nodeSize, node.column * columnWidth), Top(top, nodeSize)});
        NodeView& view = button.GetObject().Add<NodeView>();
        view.Build(look, node);
        // The index is read before push_back, so it is the place that this view is about to take.
        button.OnClick.Add(*this, [this, &view, index = static_cast<int>(views.size())] {
            view.Jump(0.15f);
            OnSelectNode.Raise(index);
        });
        views.push_back(&view);
    }
}

void TreeView::Show(const std::vector<TreeNode>& nodes, int selected) {
    if (views.empty()) LayOut(nodes);
    lines->lines.clear();
    for (int i = 0; i < std::ssize(nodes); ++i) {
        const TreeNode& node = nodes[i];
        views[i]->Show(node, i == selected);
        for (const std::string& name : node.needs) {
            const auto needed = std::ranges::find(nodes, name, &TreeNode::name);
            // A name that matches no node gets no line.
            if (needed == nodes.end()) continue;
            // The color depends on the node that has the need, not on the node it needs.
            const Color color = !node.isUnlocked ? closedLine : node.IsFull() ? theme::number : look.openLine;
            lines->lines.push_back(
                {&views[needed - nodes.begin()]->GetObject(), &views[i]->GetObject(), color});
        }
    }
}

// Scrolls the node to the middle, or as close to it as the ends allow.
void TreeView::SetVerticalScrollPosition(int node) {
    Box& own = *GetObject().Get<Box>();
    // Brings the sizes up to date before they are read below.
    own.LayOut();
    // The node's position counts from the middle of the sheet, so half the height turns it into a
    // distance from the top. On a sheet of 1008, a position of 354 gives 858.
    const float middle = sheet->size.y / 2 + views[node]->GetObject().position.y;
    // With a view of 600, 858 - 300 = 558 is cut to the furthest offset, 1008 - 600 = 408. The
    // inner max keeps the upper limit from falling below 0 when the sheet is shorter than the
    // view, which std::clamp does not allow.
    scroll->offset.y = std::clamp(middle - own.size.y / 2, 0.0f, std::max(sheet->size.y - own.size.y, 0.0f));
}

void TreeView::PlayUpgradeParticles(int node) {
    views[node]->Jump(0.2f);
    views[node]->sparks->Play();
}

TreeView& AddTreeView(Parent parent, const Place& place, const TreeView::Look& look) {
    Box& box = AddBox(parent, place, "Tree");
    box.clips = true;
    return box.GetObject().Add<TreeView>(look);
}
