#include "visuals/pictured_gear.h"

void PicturedGear::Wake() {
    soldier = GetObject().Get<InterfaceFigure>();
    if (!soldier) return;
    soldier->figure.OnHands.Add(*this, &PicturedGear::MoveHands);
    soldier->figure.AddGuest("Weapon", *this, [this](Painter& painter) {
        if (weapon) DrawOnBone(painter, "gun", weapon->picture);
    });
    soldier->figure.AddGuest("Helmet", *this, [this](Painter& painter) {
        if (helmet) DrawOnBone(painter, "head", helmet->picture);
    });
}

void PicturedGear::MoveHands() {
    if (!weapon) return;
    Figure& figure = soldier->figure;
    const FigureModel& model = figure.GetModel();
    const Affine drawingToGun = model.DrawingToBone(model.FindBone("gun"));
    figure.SetBonePosition(model.FindBone("handF"), drawingToGun * weapon->triggerHand);
    figure.SetBonePosition(model.FindBone("handB"), drawingToGun * weapon->supportHand);
}

void PicturedGear::DrawOnBone(Painter& painter, const char* boneName, const std::string& picture) const {
    const FigureModel& model = soldier->figure.GetModel();
    const int bone = model.FindBone(boneName);
    painter.transform = painter.transform * (soldier->figure.GetBone(bone) * model.DrawingToBone(bone));
    painter.Draw(FindPicture(picture));
}
