#pragma once

#include "engine/figures/interface_figure.h"
#include "engine/interface/build.h"

class CharacterUnitSO;
class GearSO;
class PicturedGear;
class PlayerAnimationExecutor;

// A hero in a box of the interface: on his stage, on a card, in an offer. The same figure serves for every
// hero, so a screen keeps one and shows whom it likes.
//
//     AddHeroPicture(panel, At(20, 20, 300, 400)).ShowPortrait(*hero);
//     AddHeroHead(row, At(8, 8, 96, 96)).Show(*hero);
class PlayerUIAvatar : public Component {
public:
    // Breathing, with this weapon in his hands and this helmet on; either may be none.
    void Show(const CharacterUnitSO& character, const GearSO* weapon = nullptr,
              const GearSO* helmet = nullptr);
    // With the weapon that he is known for.
    void ShowPortrait(const CharacterUnitSO& character);

    // `Play::Once` lets him stand still.
    void Idle(Play play);
    // Cheers once, and goes on breathing.
    void Cheer();

    const CharacterUnitSO* UnitModel = nullptr;  // who is shown
    InterfaceFigure& GetPicture() { return *picture; }

    void Build(InterfaceFigure::View view);

private:
    std::string GetIdleAnimation() const;

    InterfaceFigure* picture = nullptr;
    PlayerAnimationExecutor* dresser = nullptr;
    PicturedGear* gear = nullptr;
};

// He is nearly as high as the box; weapons and plumes may look out of it.
PlayerUIAvatar& AddHeroPicture(Parent parent, const Place& place);
// His head alone, cut at the edges of the box.
PlayerUIAvatar& AddHeroHead(Parent parent, const Place& place);
