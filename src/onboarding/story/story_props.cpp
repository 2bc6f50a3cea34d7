#include "onboarding/story/story_props.h"

const Look escortHelicopter = {"thunder",
                               {{"body"}, {"rotor", 2}, {"tail", 0, Piece::Rotor, {-206, -26}}},
                               Look::Flying,
                               draw_order::aircraft};
const Look escortTank = {"tank",
                         {{"turret"},
                          {"body"},
                          {"track", 2, Piece::Track},
                          {"wheel_a"},
                          {"wheel_b"},
                          {"wheel_c"},
                          {"wheel_d"},
                          {"wheel_e"}},
                         Look::Driving,
                         draw_order::units,
                         1.2f,
                         4.4f,
                         Vec2{-170, -110}};

void Scenery::Draw(Painter& painter) {
    painter.transform = painter.transform * Affine::From({}, 0, {0.01f, -0.01f});
    painter.Draw(FindPicture(picture), color);
}

Scenery& AddScenery(Object& parent, const std::string& picture, Vec3 place, int order, float size) {
    Object& object = Create(picture, &parent);
    object.position = place;
    object.scale = {size, size};
    auto& scenery = object.Add<Scenery>();
    scenery.picture = picture;
    scenery.order = order;
    return scenery;
}
