#include "visuals/pictured_weapon.h"

void PicturedWeapon::Wake() {
    soldier = GetObject().Get<InterfaceFigure>();
    if (!soldier) return;
    soldier->figure.OnHands.Add(*this, &PicturedWeapon::MoveHands);
    soldier->figure.AddGuest("Weapon", *this, [this](Painter& painter) { DrawWeapon(painter); });
}

void PicturedWeapon::MoveHands() {
    if (!weapon) return;
    Figure& figure = soldier->figure;
    const FigureModel& model = figure.GetModel();
    const Affine drawingToGun = model.DrawingToBone(model.FindBone("gun"));
    figure.SetBonePosition(model.FindBone("handF"), drawingToGun * weapon->triggerHand);
    figure.SetBonePosition(model.FindBone("handB"), drawingToGun * weapon->supportHand);
}

void PicturedWeapon::DrawWeapon(Painter& painter) {
    if (!weapon) return;
    const FigureModel& model = soldier->figure.GetModel();
    const int gun = model.FindBone("gun");
    painter.transform = painter.transform * (soldier->figure.GetBone(gun) * model.DrawingToBone(gun));
    painter.Draw(FindPicture(weapon->picture));
}
