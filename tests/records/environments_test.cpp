#include "records/battle/environments.h"

#include <gtest/gtest.h>

#include "engine/drawing/pictures.h"

TEST(Environments, HaveAllTheirPicturesAndNoGapInGroundAndSky) {
    LoadContent("content");
    const std::vector<EnvironmentSO*> environments = AllAssets<EnvironmentSO>();
    EXPECT_EQ(environments.size(), 5u);
    for (const EnvironmentSO* environment : environments) {
        for (const std::vector<std::string>& layer : environment->sprites) {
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
            EXPECT_FALSE(group.PropsList.empty()) << environment->ID;
            for (const std::string& name : group.PropsList) EXPECT_FALSE(FindPicture(name).IsEmpty()) << name;
        }
    }
}
