#pragma once

#include "engine/interface/build.h"
#include "widgets/live_view.h"

class CharacterUnitSO;
class InAppPurchaseSO;

// Shows one offer: title, benefits, price, and a curtain when it is sold out. It updates itself whenever the
// shop changes. Its object is named after the offer's ID, and its button is "Buy".
class InAppPurchaseShopPanel : public LiveView {
public:
    enum class Look {
        Pack,      // two or more in a row
        WidePack,  // a whole row, with a larger title and button
        Gems,      // three in a row
        Lasting,   // a row: icon, name and description
        Hero,
    };
    static float GetHeight(Look look);

    InAppPurchaseShopPanel(const InAppPurchaseSO& offer, Look look) : offer(offer), look(look) {}

private:
    void Build() override;
    void BuildPack(float rim, float buttonWidth);
    void BuildGems();
    void BuildLasting();
    void BuildHero();
    void AddBuyButton(const Place& place, float textSize);
    void AddBenefits(const Place& place, float width);
    void Refresh() override;
    void ShowBenefits();
    void Buy();

    const InAppPurchaseSO& offer;
    Look look;
    float tileWidth = 0;
    Box *body = nullptr, *benefits = nullptr;
    Label *panelTitle = nullptr, *price = nullptr;
    Button* purchaseButton = nullptr;
    Object* soldOutCourtain = nullptr;
};

Object& AddOfferPanel(Parent parent, Span across, float top, const InAppPurchaseSO& offer,
                      InAppPurchaseShopPanel::Look look);

// Returns a text like "Legendary Scout": the rarity in its colour, and the role with its icon.
std::string DescribeHero(const CharacterUnitSO& hero);
