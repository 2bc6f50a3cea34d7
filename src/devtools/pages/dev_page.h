#pragma once

#include <optional>
#include <string>
#include <vector>

#include "devtools/pages/dev_tool.h"
#include "engine/objects/object.h"

class PlayerGameplayDataInstance;

// A page that the developers' window shows in every scene.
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

// `DevComponents` registers pages and keys in the file that defines them. Only `--developer` creates them.
std::vector<Template>& ListDevComponents();
template <class... Classes>
struct DevComponents {
    DevComponents() {
        ListDevComponents().push_back([](Object& object) { (object.Add<Classes>(), ...); });
    }
};

// Reads the whole number in a text field. Logs an error if it holds anything else.
std::optional<int> ReadTypedNumber(const std::string& text);

// Shows what a page has fetched or calculated: in the log and on the clipboard.
void LogAndCopy(const std::string& text);

// Saves in the usual way, which does nothing if the last save is too recent.
void SaveAll();

// Describes an asset for logs and file names: "rook (ModularSkinSO)". Returns an empty text for null.
class Asset;
std::string DescribeAsset(const Asset* asset);
