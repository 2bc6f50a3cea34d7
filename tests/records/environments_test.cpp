#include "records/battle/environments.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/drawing/pictures.h"
#include "records/battle/enemies.h"

TEST(Environments, HaveAllTheirPicturesAndNoGapInGroundAndSky) {
    LoadContent("content");
    const std::vector<EnvironmentSO*> environments = AllAssets<EnvironmentSO>();
    EXPECT_GE(environments.size(), 8u);
    for (const EnvironmentSO* environment : environments) {
        // Unlike a street, a dungeon has no kerb in front and no props on the ground.
        const bool isStreet =
            std::ranges::count(AllAssets<RoundData>(), environment, &RoundData::Environment) > 0;
        for (const std::vector<std::string>& layer : environment->sprites) {
            if (!isStreet && &layer == &environment->GetSprites(LayerKind::Ground2)) continue;
            EXPECT_GE(layer.size(), 3u) << environment->ID;
            for (const std::string& name : layer) EXPECT_FALSE(FindPicture(name).IsEmpty()) << name;
        }
        for (const LayerKind kind : {LayerKind::Ground, LayerKind::Ground2, LayerKind::Parallax4}) {
            for (const std::string& name : environment->GetSprites(kind)) {
                const Picture& picture = FindPicture(name);
                EXPECT_GE(picture.box.size.x, picture.drawing.size.x) << name << " leaves a gap";
            }
        }
        for (const PropGroup& group : environment->groundProps) {
            EXPECT_FALSE(isStreet && group.PropsList.empty()) << environment->ID;
            for (const std::string& name : group.PropsList) EXPECT_FALSE(FindPicture(name).IsEmpty()) << name;
        }
    }
}
