#pragma once

#include "engine/figures/interface_figure.h"
#include "records/weapon_drawing.h"

// Puts a weapon into the hands of the soldier on the same object, in menus and on cards.
class PicturedWeapon : public Component {
public:
    const WeaponDrawingSO* weapon = nullptr;  // none: empty hands

    void Wake() override;

private:
    void MoveHands();
    void DrawWeapon(Painter& painter);

    InterfaceFigure* soldier = nullptr;  // lives as long as this
};
