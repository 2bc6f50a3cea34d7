#include "onboarding/story/story_props.h"

const PropLook escortHelicopter = {"thunder",
                                   {{"body"}, {"rotor", 2}, {"tail", 0, PropPiece::Rotor, {-206, -26}}},
                                   PropLook::Flying,
                                   draw_order::aircraft};
const PropLook escortTank = {"tank",
                             {{"turret"},
                              {"body"},
                              {"track", 2, PropPiece::Track},
                              {"wheel_a"},
                              {"wheel_b"},
                              {"wheel_c"},
                              {"wheel_d"},
                              {"wheel_e"}},
                             PropLook::Driving,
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
