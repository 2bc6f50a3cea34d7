#pragma once

#include <array>

#include "widgets/card_view.h"

class GearInstance;

// The chosen card of the gear inventory: its picture, what it does, UPGRADE and EQUIP.
class GearInventoryVisualization : public Component {
public:
    static constexpr float height = 528;

    void Show(const GearInstance& gear);
    void Celebrate();  // when it was upgraded or equipped

    Button *enhanceButton = nullptr, *equipButton = nullptr;

    void Build();

private:
    void BuildPicture();
    Label& AddLine(Parent parent, float top, const std::string& words);
    void ShowPicture(const GearInstance& gear);
    void ShowFireRate(const GearInstance& gear);
    void ShowButtons(const GearInstance& gear);

    Frame* backgroundRaritySprite = nullptr;
    Image *gearSprite = nullptr, *weaponTypeIcon = nullptr;
    Label *gearName = nullptr, *gearRarity = nullptr, *levelText = nullptr, *gearCards = nullptr,
          *equippedEffect = nullptr, *ownedEffect = nullptr, *equipText = nullptr;
    Slider* gearAmountSlider = nullptr;
    std::array<Slider*, 3> firerateSliderList = {};
    Object *fireRateLine = nullptr, *equipGearAlarm = nullptr;
    class ParticleImage* sparkles = nullptr;
};
GearInventoryVisualization& AddGearVisualization(Parent parent, const Place& place);
