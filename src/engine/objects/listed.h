#pragma once

#include <vector>

// Keeps all components of one class in a list, in the order of their creation: for those that are looked at
// in every frame, which is too often to search among all components. Destroyed ones leave it when the frame
// ends.
//
//     class Collider : public Component {
//         const Listed<Collider> listed{*this};
//     };
//     for (Collider* collider : Listed<Collider>::All()) ...
template <class T>
class Listed {
public:
    explicit Listed(T& component) : component(&component) { All().push_back(&component); }
    ~Listed() { std::erase(All(), component); }
    Listed(const Listed&) = delete;

    static std::vector<T*>& All() {
        static auto& all = *new std::vector<T*>;  // never destroyed, like the objects
        return all;
    }

private:
    T* component;
};
