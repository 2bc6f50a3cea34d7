#include "widgets/unused/more_components.h"

#include "engine/clock.h"
#include "engine/content/content.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/interface/view_container.h"
#include "framework/game_speed.h"

const AssetClasses<UI_IconSO> iconClasses;

void VFXTimeScale::Wake() {
    if (auto* particles = GetObject().Get<ParticleSystem>()) particles->playSpeed = GetTarselTimeScale();
}

void WheelController::Update() {
    if (!isRotating) return;
    GetObject().angle = TurnOn(GetObject().angle, rotateDirection.z * rotateSpeed * Now().frameSeconds);
}

void RawImageMover::Update() {
    const Vec2 tiles = Vec2{xSpeed, ySpeed} * Now().frameSeconds;
    rawImage->offset =
        rawImage->offset - Vec2{tiles.x * rawImage->tileSize.x, tiles.y * rawImage->tileSize.y};
}

void ToggleTextColorChanger::SelectedSetColor() { toggleText->color = selectedColor; }

void ToggleTextColorChanger::UnselectedSetColor() { toggleText->color = UnselectedColor; }

void WorldScreenScaler::Refresh() {
    CachedWidth = static_cast<int>(GetScreenSize().x);
    CachedHeight = static_cast<int>(GetScreenSize().y);
}

void ParticleSystem2DSortingLayerSetter::SetOrderLayer(int value) {
    for (Visual* visual : ParticleSystemsRenderers) visual->order += value;
}

void UI_IconSO::Fields(FieldList& fields) { fields("icon", icon); }

void BlackCourtainAutoHide::Start() {
    if (ViewContainer* view = GetObject().Get<ViewContainer>()) view->InstantHide();
}
