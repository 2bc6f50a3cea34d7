#pragma once

#include "engine/objects/object.h"
#include "records/player/resources.h"

// Access to the player's wallet. Features earn and spend through here, and whatever shows an amount listens
// to the events. Nothing is saved here.
//
//     if (TryPay({kinds::gems, 500})) AddResource(ResourceAmount(reward));
class ResourcesManager : public Component {
public:
    // Raised with the requested amount, even if the wallet lacks this kind. The number that the kind does not
    // use is 0.
    Event<ResourceConfigurationSO*, IdleNumber, int> OnResourceAdded, OnResourceSubstracted;
    Event<> OnResourcesUpdate;  // after changes, and after a save was loaded
    // Raised when the player lacks a resource or asks for more of it, so that a window can say how to get it.
    Event<ResourceConfigurationSO*> OnResourceMissing;

    // A whole number never grows beyond the maximum of its kind.
    void AddResource(ResourceConfigurationSO* kind, int amount);
    void AddResource(ResourceConfigurationSO* kind, IdleNumber amount);
    // The balance can fall below 0, so check `PlayerCanAfford` first.
    void SubstractResources(ResourceConfigurationSO* kind, int amount);
    void SubstractResources(ResourceConfigurationSO* kind, IdleNumber amount);

    bool PlayerCanAfford(const ResourceConfigurationSO* kind, int price) const;
    bool PlayerCanAfford(const ResourceConfigurationSO* kind, IdleNumber price) const;
    // `Number` is int or IdleNumber, whichever the kind uses. Returns 0 for a kind that the wallet lacks.
    template <class Number>
    Number GetResourceAmount(const ResourceConfigurationSO* kind) const {
        const ResourceAmount* held = Wallet().Find(kind);
        return held ? held->GetAmount<Number>() : Number();
    }

    void ClearResources();  // sets all to 0 without raising an event
    void ForceResourceUpdate() { OnResourcesUpdate.Raise(); }

    static ResourceInstanceListSO& Wallet();

    void Enabled() override;
    void Disabled() override;
};

// The wallet of the current mode. Every mode has one. If it is missing, logs an error, and no one is notified
// of changes.
ResourcesManager& GetWallet();

// These use an amount's whole number or its big number, as its kind requires.
void AddResource(const ResourceAmount& amount);
void SubstractResources(const ResourceAmount& amount);
bool PlayerCanAfford(const ResourceAmount& price);
// Takes the price, or takes nothing and raises `OnResourceMissing`.
bool TryPay(const ResourceAmount& price);
// What the player has of this kind.
ResourceAmount GetOwned(ResourceConfigurationSO* kind);
