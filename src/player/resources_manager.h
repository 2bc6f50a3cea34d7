#pragma once

#include "engine/objects/object.h"
#include "records/player/resources.h"

// The door to the player's wallet: whatever earns or spends goes through here, and everybody who shows an
// amount hears of it. Nothing is saved here.
//
//     if (TryPay({kinds::gems, 500})) AddResource(ResourceAmount(reward));
class ResourcesManager : public Component {
public:
    // With the amount asked for, also of a kind that the wallet lacks; the other of the two numbers is 0.
    Event<ResourceConfigurationSO*, IdleNumber, int> OnResourceAdded, OnResourceSubstracted;
    Event<> OnResourcesUpdate;  // after every change, and after a save was loaded
    // The player wanted something that he cannot pay: the shop offers what he lacks.
    Event<ResourceConfigurationSO*> OnResourceMissing;

    // An integer stops at its kind's maximum.
    void AddResource(ResourceConfigurationSO* kind, int amount);
    void AddResource(ResourceConfigurationSO* kind, IdleNumber amount);
    // There is no floor: ask `PlayerCanAfford` first.
    void SubstractResources(ResourceConfigurationSO* kind, int amount);
    void SubstractResources(ResourceConfigurationSO* kind, IdleNumber amount);

    bool PlayerCanAfford(const ResourceConfigurationSO* kind, int price) const;
    bool PlayerCanAfford(const ResourceConfigurationSO* kind, IdleNumber price) const;
    // int or IdleNumber, as the kind is counted; 0 of a kind that the wallet lacks.
    template <class Number>
    Number GetResourceAmount(const ResourceConfigurationSO* kind) const {
        const ResourceAmount* held = Wallet().Find(kind);
        return held ? held->GetAmount<Number>() : Number();
    }

    void ClearResources();  // all to 0; tells nobody
    void ForceResourceUpdate() { OnResourcesUpdate.Raise(); }

    static ResourceInstanceListSO& Wallet();

    void Enabled() override;
    void Disabled() override;
};

// The wallet of the running mode. Every mode has one: its absence is an error, and nobody hears of changes.
ResourcesManager& GetWallet();

// Each goes by the number that counts for the amount's kind.
void AddResource(const ResourceAmount& amount);
void SubstractResources(const ResourceAmount& amount);
bool PlayerCanAfford(const ResourceAmount& price);
// Takes the price, or takes nothing and raises `OnResourceMissing`.
bool TryPay(const ResourceAmount& price);
// What the player has of this kind.
ResourceAmount GetOwned(ResourceConfigurationSO* kind);
