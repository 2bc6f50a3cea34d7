#pragma once

#include <string>

// The controls of a page in the developers' window, one below the other. A page names them anew in every
// pass, and acts on the answers at once:
//
//     if (layout.Button("Save now")) ForceSaveAll();
class DevToolLayout {
public:
    virtual void Label(const std::string& text) = 0;
    virtual bool Button(const std::string& caption) = 0;  // whether it was pressed since the last pass
    // These answer their value as the developer has left it.
    virtual bool CheckBox(const std::string& caption, bool isOn) = 0;
    virtual std::string TextField(const std::string& caption, const std::string& text) = 0;
    virtual void Space() = 0;  // between two groups of controls

protected:
    ~DevToolLayout() = default;
};

// A page of that window. Any active component may be one.
class IDevTool {
public:
    virtual void DrawTool(DevToolLayout& layout) = 0;
    virtual std::string GetToolName() const = 0;  // its title, by which the pages are ordered

protected:
    ~IDevTool() = default;
};
