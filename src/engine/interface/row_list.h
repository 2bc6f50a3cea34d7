#pragma once

#include "engine/objects/object.h"

// Rows of equal height that are only created when they come into view or when `GetRow` needs them. Put it on
// the object that a ScrollView moves.
class RowList : public Component {
public:
    float rowHeight = 120;
    Vec2 gap = {12, 12};
    int columns = 1;
    std::function<void(Object& row, int index)> furnish;

    void SetCount(int count);  // removes all rows and starts again
    int GetCount() const { return static_cast<int>(rows.size()); }
    Object& GetRow(int index);
    bool HasRow(int index) const { return static_cast<bool>(rows[index]); }

    void Update() override;

private:
    std::vector<Ref<Object>> rows;
};
