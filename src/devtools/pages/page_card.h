#pragma once

#include <string>
#include <vector>

#include "devtools/pages/dev_tool.h"
#include "engine/interface/build.h"

class TextInput;

// One page in the developers' window. The page lists its controls again in every frame. The card keeps the
// real controls, and rebuilds them only from the first one that differs.
class PageCard : public Component, DevToolLayout {
public:
    void Build(IDevTool& page);
    void RunPass(IDevTool& page);

private:
    void Label(const std::string& text) override;
    bool Button(const std::string& caption) override;
    bool CheckBox(const std::string& caption, bool isOn) override;
    std::string TextField(const std::string& caption, const std::string& text) override;
    void Space() override;

    enum class Kind { Label, Button, CheckBox, TextField, Space };
    struct Row {
        Kind kind;
        std::string name;
        Box* box = nullptr;
        float height = 0;
        bool wasUsed = false;  // the developer has used this control since the last pass
    };
    Row& TakeRow(Kind kind, const std::string& name);
    void Furnish(Row& row);
    void DropRowsFrom(std::size_t first);
    void PlaceRows();

    std::vector<Row> rows;
    std::size_t next = 0;
};

// A square that is ticked or not, with its caption beside it.
Toggle& AddCheckBox(Parent parent, const std::string& caption, const Place& place);
// A field to type into. Play scripts reach it by its name: `press NAME`, then `type`.
TextInput& AddTextField(Parent parent, const std::string& name, const Place& place);
