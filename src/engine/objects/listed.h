#pragma once

#include <vector>

// Keeps all components of one class in a list, in the order of their creation: for those that are looked at
// in every frame, which is too often to search among all components. Destroyed ones leave it when the frame
// ends.
//
//     class Collider : public Component, public Listed<Collider> { ... };
//     for (Collider* collider : Listed<Collider>::All()) ...
template <class T>
class Listed {
public:
    Listed() { All().push_back(static_cast<T*>(this)); }
    ~Listed() { std::erase(All(), static_cast<T*>(this)); }
    Listed(const Listed&) = delete;

    static std::vector<T*>& All() {
        static auto& all = *new std::vector<T*>;  // never destroyed, like the objects
        return all;
    }
};
