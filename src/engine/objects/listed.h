#pragma once

#include <vector>

// Keeps a list of all components of one class, in the order of their creation. For classes that are needed in
// every frame: searching all components that often would take too long. Destroyed components leave the list
// when the frame ends.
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
        // Never destroyed, like any components that are left when the program ends.
        static auto& all = *new std::vector<T*>;
        return all;
    }

private:
    T* component;
};
