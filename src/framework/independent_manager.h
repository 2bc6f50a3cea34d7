#pragma once

#include <algorithm>
#include <vector>

#include "engine/objects/object.h"
#include "engine/random.h"
#include "platform/log.h"

// A manager that knows every component of one kind, and those components, which join and leave by themselves:
//
//     class PriceTag : public IDependentController {
//         IIndependentManager* TargetManager() const override;  // returns Singleton<PriceTags>::get()
//     };
//     class PriceTags : public IndependentManager<PriceTag> {
//         void OnAdd(PriceTag& tag) override { tag.ShowPrice(); }
//     };
class IDependentController;

class IIndependentManager : public Component {
public:
    virtual void AddToManager(IDependentController& controller) = 0;
    virtual void Remove(IDependentController& controller) = 0;
};

// A component that is registered with its manager while it is enabled. If there is no manager yet, it waits
// for one. A class that overrides `Enabled` or `Disabled` must also call the versions here.
class IDependentController : public Component {
public:
    // Returns null while there is no manager.
    virtual IIndependentManager* TargetManager() const = 0;

    void Enabled() override;
    void Disabled() override;

private:
    void Join(IIndependentManager& manager);
    Routine DelayedAdd();

    RoutineHandle waiting;
    Ref<IIndependentManager> joined;
};

template <class T>
class IndependentManager : public IIndependentManager {
public:
    void AddToManager(IDependentController& controller) override {
        T* joining = dynamic_cast<T*>(&controller);
        if (!joining) return LogError("A controller asked the wrong manager: " + controller.GetObject().name);
        dependentControllers.push_back(joining);
        OnAdd(*joining);
    }
    void Remove(IDependentController& controller) override {
        T* leaving = dynamic_cast<T*>(&controller);
        if (!leaving) return;
        const auto found = std::find(dependentControllers.begin(), dependentControllers.end(), leaving);
        if (found != dependentControllers.end()) dependentControllers.erase(found);
        OnRemove(*leaving);
    }

    const std::vector<T*>& GetDependentControllers() const { return dependentControllers; }
    // Replaces the list with all controllers that are active now.
    void FetchDependentControllers() { dependentControllers = FindAll<T>(); }
    T* GetRandomDependentController() const {
        if (dependentControllers.empty()) return nullptr;
        return dependentControllers[RandomInt(0, static_cast<int>(dependentControllers.size()))];
    }

protected:
    virtual void OnAdd(T& /*controller*/) {}
    virtual void OnRemove(T& /*controller*/) {}

private:
    std::vector<T*> dependentControllers;
};
