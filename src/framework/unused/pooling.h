#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/content/prefab.h"
#include "engine/objects/object.h"

// Characters that are put away instead of being destroyed, and are reset before they are used again. No
// feature uses this yet: fights create each character anew, and destroy it.
//
//     IPooleable* avatar = Singleton<GlobalPoolingManager>::get()->GetCharacterOfType(model->avatar, &frame);
//     ...
//     avatar->Release();
class IPooleable : public Component {
public:
    Prefab _originalPrefab;

    virtual void ResetCharacter() = 0;
    // Returns the character to the pool. Does nothing if there is no manager.
    void Release();
};

class GlobalPoolingManager : public Component {
public:
    static constexpr std::size_t mostIdle = 10;  // characters kept of each prefab; any more are destroyed

    // Returns null if the prefab builds nothing that can be pooled.
    IPooleable* GetCharacterOfType(const Prefab& prefab, Object* parent = nullptr);
    // Ignores a character that is not from this pool. Returning one twice has no effect, but is logged as an
    // error.
    void Release(IPooleable& character);
    void Destroyed() override;  // destroys the idle characters

private:
    std::map<std::string, std::vector<Ref<IPooleable>>> idle;  // by prefab
};

// Holds one character, and returns it to the pool when the container is destroyed. A character that is a
// child of the container is destroyed with it.
class IPooleablesContainer : public Component {
public:
    Ref<IPooleable> CurrentPooleable;

    // Returns a character from the pool, which the caller must store in `CurrentPooleable`.
    IPooleable* GetPooledCharacter(const Prefab& avatar, Object* avatarPlaceholder = nullptr);
    void ReleasePooleable();
    void Destroyed() override { ReleasePooleable(); }
};
