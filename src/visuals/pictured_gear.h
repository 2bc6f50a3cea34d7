#pragma once

#include "engine/figures/interface_figure.h"
#include "records/visuals/helmet_drawing.h"
#include "records/visuals/weapon_drawing.h"

// What the soldier on the same object holds and wears, in menus and on cards.
class PicturedGear : public Component {
public:
    const WeaponDrawingSO* weapon = nullptr;  // null: empty hands
    const HelmetDrawingSO* helmet = nullptr;

    void Wake() override;

private:
    void MoveHands();
    void DrawOnBone(Painter& painter, const char* boneName, const std::string& picture) const;

    InterfaceFigure* soldier = nullptr;  // on the same object, so it lives as long
};
