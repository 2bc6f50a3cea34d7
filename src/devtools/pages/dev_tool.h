#pragma once

#include <string>

// The controls of a page in the developers' window. The page lists them again in every frame, and reacts to
// the returned values immediately:
//
//     if (layout.Button("Save now")) ForceSaveAll();
class DevToolLayout {
public:
    virtual void Label(const std::string& text) = 0;
    virtual bool Button(const std::string& caption) = 0;  // whether it was pressed since the last frame
    // These show the given value, and return it with the developer's change.
    virtual bool CheckBox(const std::string& caption, bool isOn) = 0;
    virtual std::string TextField(const std::string& caption, const std::string& text) = 0;
    virtual void Space() = 0;  // between two groups of controls

protected:
    ~DevToolLayout() = default;
};

// A page in that window. Any active component can be one.
class IDevTool {
public:
    virtual void DrawTool(DevToolLayout& layout) = 0;
    virtual std::string GetToolName() const = 0;  // its title; the pages are sorted by it

protected:
    ~IDevTool() = default;
};
