#pragma once

#include <iterator>
#include <list>
#include <vector>

// Sorts the items, and keeps the order of equal ones. Replaces std::stable_sort, which causes a warning with
// our combination of compiler and standard library.
template <class Item, class ComesBefore>
void StableSort(std::vector<Item>& items, ComesBefore comesBefore) {
    std::list<Item> sorted(std::make_move_iterator(items.begin()), std::make_move_iterator(items.end()));
    sorted.sort(comesBefore);
    items.assign(std::make_move_iterator(sorted.begin()), std::make_move_iterator(sorted.end()));
}
