#pragma once

#include <iterator>
#include <list>
#include <vector>

// Equal items keep their order. In place of std::stable_sort, for which our compiler and our standard library
// together raise a warning.
template <class Item, class ComesBefore>
void StableSort(std::vector<Item>& items, ComesBefore comesBefore) {
    std::list<Item> sorted(std::make_move_iterator(items.begin()), std::make_move_iterator(items.end()));
    sorted.sort(comesBefore);
    items.assign(std::make_move_iterator(sorted.begin()), std::make_move_iterator(sorted.end()));
}
