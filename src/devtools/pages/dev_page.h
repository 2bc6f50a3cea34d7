#pragma once

#include <optional>
#include <string>
#include <vector>

#include "devtools/pages/dev_tool.h"
#include "engine/objects/object.h"

class PlayerGameplayDataInstance;

// A page that stands in the developers' window in every scene.
//
//     struct SaveAllAction : DevPage {
//         SaveAllAction() : DevPage("Save All") {}
//         void DrawTool(DevToolLayout& layout) override { ... }
//     };
//     const DevComponents<SaveAllAction> pages;
class DevPage : public Component, public IDevTool {
public:
    explicit DevPage(std::string title) : title(std::move(title)) {}
    std::string GetToolName() const override { return title; }

private:
    std::string title;
};

// A page that is empty until a save has been loaded.
class PlayerPage : public DevPage {
public:
    using DevPage::DevPage;
    void DrawTool(DevToolLayout& layout) final;

private:
    virtual void Draw(DevToolLayout& layout, PlayerGameplayDataInstance& player) = 0;
};

// Pages and keys make themselves known where they are written. Only `--developer` creates them.
std::vector<Template>& ListDevComponents();
template <class... Classes>
struct DevComponents {
    DevComponents() {
        ListDevComponents().push_back([](Object& object) { (object.Add<Classes>(), ...); });
    }
};

// The whole number in a text field. Anything else is an error in the log.
std::optional<int> ReadTypedNumber(const std::string& text);

// How pages hand over what they have fetched or worked out.
void LogAndCopy(const std::string& text);

// The usual save, which is dropped when the last one is too recent.
void SaveAll();

// As logs and file names tell an asset: "rook (ModularSkinSO)". Empty for none.
class Asset;
std::string DescribeAsset(const Asset* asset);
