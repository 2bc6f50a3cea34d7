#include "modes/boss_plate.h"

#include <fmt/format.h>

#include <algorithm>

#include "battle/blows.h"
#include "battle/units/battle_unit_controller.h"
#include "engine/clock.h"
#include "records/battle/enemies.h"
#include "visuals/figure_templates.h"
#include "widgets/sounds.h"

namespace {

constexpr float faceSize = 148;
constexpr Place barPlace = {Stretch(faceSize + 38, 24), Bottom(24, 68)};
constexpr float catchUpSpeed = 4;  // the dark part shrinks by this many times its length a second
constexpr float flashAlpha = 0.4f, flashSeconds = 0.1f;

const Sound riseSound("boss_rises");

}  // namespace

// A red bar. The life that the last hits took stays for a moment, in a dark red on which the white text can
// still be read.
class BossPlate::LifeBar : public Drawable {
public:
    float share = 1;

    void Update() override {
        before =
            std::max(share, before + (share - before) * std::min(1.0f, catchUpSpeed * Now().frameSeconds));
    }

    void Draw(Painter& painter, Rect area) override {
        DrawDisc(painter, area, theme::ink);
        DrawDisc(painter, area.Inset(4), theme::deepWell);
        const Rect full = area.Inset(8);
        const auto part = [&](float of) {
            return Rect{full.position, {std::max(full.size.x * of, full.size.y), full.size.y}};
        };
        if (before > 0.01f) DrawDisc(painter, part(before), Mix(theme::danger, theme::ink, 0.5f));
        if (share <= 0) return;
        DrawDisc(painter, part(share), theme::danger);
        const Rect light = {full.position + Vec2{full.size.y / 2, 7}, {part(share).size.x - full.size.y, 10}};
        if (light.size.x > light.size.y) DrawDisc(painter, light, Color().WithAlpha(0.4f));
    }

private:
    float before = 1;
};

void BossPlate::Build(const EnemyUnitModelSO& model, const std::string& name) {
    AddFrame(*this, Fill(), frames::panel, theme::panel);
    Frame& tile = AddFrame(*this, {Left(18, faceSize), Middle(faceSize)}, frames::panel,
                           Mix(theme::danger, theme::ink, 0.55f), 0.7f);
    Box& window = AddBox(tile, Fill(8), "Face");
    window.clips = true;
    AddZombiePicture(AddBox(window, {Stretch(), Stretch(14, -6)}).GetObject(), *model.ModularSkinSO.front(),
                     InterfaceFigure::View::Head)
        .size = 0.66f;
    AddLabel(*this, {Left(faceSize + 44, 360), Top(24, 60)}, name, {42, theme::text}).capitals = true;

    life = &AddBox(*this, barPlace, "Life").GetObject().Add<LifeBar>();
    healthBarWhiteOverlay = AddFrame(*life, Fill(4), frames::disc, theme::text).GetObject().Get<Box>();
    healthBarWhiteOverlay->alpha = 0;
    lifeText = &AddLabel(*life, Fill(), "", theme::name, Align::Center);
}

void BossPlate::Update() {
    if (!boss) return;
    const StatisticInstance& health = boss->healthInstance;
    life->share = static_cast<float>((health.CurrentValue / health.RealValue).ToDouble());
    lifeText->text = fmt::format("{} / {}", health.CurrentValue.ToString(), health.RealValue.ToString());
}

void BossPlate::ShowRefill() {
    tween::Kill(*healthBarWhiteOverlay);
    healthBarWhiteOverlay->alpha = 0;
    tween::To(*healthBarWhiteOverlay, &Box::alpha, flashAlpha, flashSeconds).Yoyo(2);
    PlayOneShotMiddle(riseSound);
    FeelBlow(Blow::Medium);
    if (boss) Create(Prefab("boss_hit"), boss->entityCenterPosition->GetWorldPosition());
}

BossPlate& AddBossPlate(Parent parent, const Place& place, const EnemyUnitModelSO& model,
                        const std::string& name) {
    auto& plate = AddBox(parent, place, "Boss").GetObject().Add<BossPlate>();
    plate.Build(model, name);
    return plate;
}
