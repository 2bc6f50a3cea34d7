#pragma once

#include "engine/interface/build.h"

// One node, as the player sees it.
struct TreeNode {
    std::string name;  // also the name of its button
    std::string icon;
    Color color;
    int levelInTree = 1;  // its row
    float column = 0;
    std::vector<std::string> needs;  // the names of the nodes that unlock it
    int level = 0, maxLevel = 1;
    bool isInfinite = false;
    bool isUnlocked = false;
    bool hasAlarm = false;

    bool IsFull() const { return !isInfinite && level >= maxLevel; }
    std::string WriteLevel() const;  // "3/10", or "12" if it is endless
};

// A scrolling tree of nodes, for perks and for research. The lines between the nodes light up as they are
// unlocked.
class TreeView : public Component {
public:
    enum class Growth { Upwards, Downwards };
    struct Look {
        Growth growth;
        const char *node, *ring, *wallpaper;
        Color openLine;
    };
    explicit TreeView(const Look& look) : look(look) {}

    Event<int> OnSelectNode;

    // Every call has to pass the same nodes in the same order, because only the first one lays them out.
    void Show(const std::vector<TreeNode>& nodes, int selected);
    void SetVerticalScrollPosition(int node);
    void PlayUpgradeParticles(int node);

    void Wake() override;

private:
    class Lines;
    class NodeView;
    void LayOut(const std::vector<TreeNode>& nodes);

    Look look;
    ScrollView* scroll = nullptr;
    Box* sheet = nullptr;
    Lines* lines = nullptr;
    std::vector<NodeView*> views;
};

TreeView& AddTreeView(Parent parent, const Place& place, const TreeView::Look& look);
