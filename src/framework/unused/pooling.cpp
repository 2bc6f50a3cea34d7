#include "framework/unused/pooling.h"

#include <algorithm>

#include "engine/objects/scenes.h"
#include "platform/log.h"

void IPooleable::Release() {
    if (auto* manager = Singleton<GlobalPoolingManager>::get()) manager->Release(*this);
}

IPooleable* GlobalPoolingManager::GetCharacterOfType(const Prefab& prefab, Object* parent) {
    auto& resting = idle[prefab.GetName()];
    std::erase_if(resting, [](const Ref<IPooleable>& character) { return !character; });
    IPooleable* character = nullptr;
    if (resting.empty()) {
        Object& object = Create(prefab.GetName(), nullptr, prefab);
        character = object.Get<IPooleable>();
        if (!character) {
            LogError("The prefab \"" + prefab.GetName() + "\" is not a character for the pool");
            Destroy(object);
            return nullptr;
        }
        KeepAcrossScenes(object);
    } else {
        character = resting.back().Get();
        resting.pop_back();
    }
    character->_originalPrefab = prefab;
    character->GetObject().SetActive(true);
    character->ResetCharacter();
    if (parent) character->GetObject().SetParent(parent, Object::KeepPose::Local);
    return character;
}

void GlobalPoolingManager::Release(IPooleable& character) {
    const auto pool = idle.find(character._originalPrefab.GetName());
    if (pool == idle.end() || !character.IsAlive()) return;
    auto& resting = pool->second;
    if (std::find(resting.begin(), resting.end(), &character) != resting.end()) {
        return LogError("Came back to the pool twice: " + character.GetObject().name);
    }
    if (resting.size() >= mostIdle) return Destroy(character.GetObject());
    character.GetObject().SetParent(nullptr);
    character.GetObject().SetActive(false);
    KeepAcrossScenes(character.GetObject());
    resting.push_back(character);
}

void GlobalPoolingManager::Destroyed() {
    for (const auto& [prefab, resting] : idle) {
        for (const Ref<IPooleable>& character : resting) {
            if (character) Destroy(character->GetObject());
        }
    }
}

IPooleable* IPooleablesContainer::GetPooledCharacter(const Prefab& avatar, Object* avatarPlaceholder) {
    auto* manager = Singleton<GlobalPoolingManager>::get();
    return manager ? manager->GetCharacterOfType(avatar, avatarPlaceholder) : nullptr;
}

void IPooleablesContainer::ReleasePooleable() {
    if (CurrentPooleable) CurrentPooleable->Release();
    CurrentPooleable = nullptr;
}
