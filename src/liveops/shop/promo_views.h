#pragma once

#include "engine/content/content.h"
#include "player/feature_lock.h"
#include "widgets/pieces.h"

class InAppPurchaseSO;
class ResourceConfigurationSO;
class SeasonPassRewardInstance;

// What is offered to a player who lacks one kind of resource.
class ShortageOfferSO : public Asset {
public:
    ResourceConfigurationSO* resource = nullptr;
    std::string title, tip;
    std::string tipIcon = "icons/clock";
    // The windows that the button GO opens, one above the other. If empty, there is no such button.
    std::vector<std::string> shortcut;
    FeatureLock shortcutLock;
    int videoAmount = 0;  // 0: no video
    std::string placement, designEvent;
    std::vector<InAppPurchaseSO*> packs;
    bool offersCharacterPack = false;

    static const ShortageOfferSO* Find(const ResourceConfigurationSO* resource);  // or null
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// A window that grows as parts are added to it, from top to bottom.
class PromoSheet {
public:
    PromoSheet(Parent parent, const std::string& title, const std::string& icon, Color ribbon);

    Frame& AddBand(float height, Color color);
    Box& AddRoom(float height);
    void AddPack(const InAppPurchaseSO& pack);
    void AddCharacterPack();  // does nothing while hero packs are locked

    const WindowParts window;

private:
    float TakeRoom(float height);

    float top;
};

// The four views of the window "Promotion".
PromoSheet AddNotEnoughResourcesView(Parent parent, ResourceConfigurationSO& resource);
PromoSheet AddFirstPurchaseView(Parent parent);
PromoSheet AddRecomendationView(Parent parent);
PromoSheet AddSeasonPassView(Parent parent, const SeasonPassRewardInstance& reward);
