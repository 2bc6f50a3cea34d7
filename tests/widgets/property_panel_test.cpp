#include "widgets/unused/property_panel.h"

#include <gtest/gtest.h>

#include "engine/interface/build.h"

TEST(PropertyPanel, PutsNameAndAmountIntoTheirFormats) {
    PropertySO damage;
    damage.propertyName = "Damage";
    damage.propertyRepresentation = "icons/attack";
    auto& panel = Create("panel", nullptr).Add<PropertyPanel>();
    panel._amountFormatting = "+{0} / {0}";
    panel.SetProperty(&damage, 1500);
    EXPECT_EQ(panel.propertyName->text, "Damage");
    EXPECT_EQ(panel.propertyAmount->text, "+1.50K / 1.50K");
    EXPECT_FALSE(panel.propertyImage->GetObject().IsActive());
    panel._showImage = true;
    panel.SetProperty(&damage, 1);
    EXPECT_TRUE(panel.propertyImage->GetObject().IsActive());
    Destroy(panel.GetObject());
}
