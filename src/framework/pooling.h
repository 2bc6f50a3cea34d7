#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/content/prefab.h"
#include "engine/objects/object.h"

// Characters that are put away instead of destroyed, and taken out again in their first state.
//
//     IPooleable* avatar = Singleton<GlobalPoolingManager>::get()->GetCharacterOfType(model->avatar, &frame);
//     ...
//     avatar->Release();
class IPooleable : public Component {
public:
    Prefab _originalPrefab;

    virtual void ResetCharacter() = 0;
    // Without a manager the character stays where it is.
    void Release();
};

class GlobalPoolingManager : public Component {
public:
    static constexpr std::size_t mostIdle = 10;  // of each prefab; what comes back beyond that is destroyed

    // None when the prefab builds nothing that can be pooled.
    IPooleable* GetCharacterOfType(const Prefab& prefab, Object* parent = nullptr);
    // Does nothing for a character that never came from here, or is back already.
    void Release(IPooleable& character);
    void Destroyed() override;  // the idle ones end with their pool

private:
    std::map<std::string, std::vector<Ref<IPooleable>>> idle;  // by prefab
};

// Holds one character and gives it back at its own end. One that hangs below the container ends with it.
class IPooleablesContainer : public Component {
public:
    Ref<IPooleable> CurrentPooleable;

    // A character from the pool, for the caller to keep in `CurrentPooleable`.
    IPooleable* GetPooledCharacter(const Prefab& avatar, Object* avatarPlaceholder = nullptr);
    void ReleasePooleable();
    void Destroyed() override { ReleasePooleable(); }
};
