#pragma once

#include "engine/figures/interface_figure.h"
#include "engine/interface/build.h"

class CharacterUnitSO;
class GearSO;
class PicturedGear;
class PlayerAnimationExecutor;

// A hero in a box of the interface: on a stage, on a card or in an offer. The same figure can show one hero
// after another.
//
//     AddHeroPicture(panel, At(20, 20, 300, 400)).ShowPortrait(*hero);
//     AddHeroHead(row, At(8, 8, 96, 96)).Show(*hero);
class PlayerUIAvatar : public Component {
public:
    // Shows the hero idling, with this weapon and this helmet. Either can be null.
    void Show(const CharacterUnitSO& character, const GearSO* weapon = nullptr,
              const GearSO* helmet = nullptr);
    // Shows the hero with the character's `portraitWeapon`.
    void ShowPortrait(const CharacterUnitSO& character);

    // `Play::Once` makes the hero stand still.
    void Idle(Play play);
    // Cheers once, and then idles again.
    void Cheer();

    const CharacterUnitSO* UnitModel = nullptr;  // the hero who is shown
    InterfaceFigure& GetPicture() { return *picture; }

    void Build(InterfaceFigure::View view);

private:
    std::string GetIdleAnimation() const;

    InterfaceFigure* picture = nullptr;
    PlayerAnimationExecutor* dresser = nullptr;
    PicturedGear* gear = nullptr;
};

// The hero is nearly as high as the box. Weapons and plumes may stick out of it.
PlayerUIAvatar& AddHeroPicture(Parent parent, const Place& place);
// Only the hero's head, cut off at the edges of the box.
PlayerUIAvatar& AddHeroHead(Parent parent, const Place& place);
