#include "engine/interface/row_list.h"

#include <algorithm>

#include "engine/interface/box.h"

void RowList::SetCount(int count) {
    for (const Ref<Object>& row : rows) {
        if (row) Destroy(*row);
    }
    rows.assign(count, {});

    Box* box = GetObject().Get<Box>();
    const int lines = (count + columns - 1) / columns;
    Place place = box->GetPlace();
    place.down = Top(0, std::max(lines * (rowHeight + gap.y) - gap.y, 0.0f));
    box->SetPlace(place);
}

Object& RowList::GetRow(int index) {
    if (rows[index]) return *rows[index];
    const int column = index % columns, line = index / columns;
    const float part = 1.0f / columns, shift = gap.x * part * column;
    const Place place = {{part * column, shift, part * (column + 1), shift - gap.x * part * (columns - 1)},
                         Top(line * (rowHeight + gap.y), rowHeight)};
    Object& row = Create("Row " + std::to_string(index + 1), &GetObject(), [&](Object& made) {
        made.Add<Box>().SetPlace(place);
        furnish(made, index);
    });
    rows[index] = row;
    return row;
}

void RowList::Update() {
    const Object* window = GetObject().GetParent();
    const Box* box = window ? window->Get<Box>() : nullptr;
    if (!box) return;
    const float step = rowHeight + gap.y;
    const int first = std::max(static_cast<int>(box->scroll.y / step), 0) * columns;
    const int behind = (static_cast<int>((box->scroll.y + box->size.y) / step) + 1) * columns;
    for (int i = first; i < std::min(behind, GetCount()); ++i) GetRow(i);
}
