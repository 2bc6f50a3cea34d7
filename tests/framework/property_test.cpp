#include "framework/property.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/instance_serializer.h"
#include "framework/unused/global_references.h"

namespace {

TEST(PropertyData, HoldsEveryPropertyOnce) {
    PropertySO currency, weight, rare;
    PropertyData data;
    data.AddProperty(&currency, 3);
    data.AddProperty(&currency, 2);
    data.SubstractProperty(&weight, 5);
    EXPECT_FALSE(data.HasProperty(&weight));
    EXPECT_EQ(data.GetProperty(&weight), 0);
    data.AddProperties({&currency, &weight});
    data.UpgradeAllProperties(2);
    data.SetProperty(&rare, 9);
    EXPECT_EQ(data.GetProperty(&currency), 7);
    EXPECT_EQ(data.GetProperty(&weight), 2);
    EXPECT_EQ(data.GetProperty(&rare), 9);
    EXPECT_EQ(data.GetAllPropertyAmounts().size(), 3u);
}

TEST(PropertyData, SurvivesAsText) {
    LoadContent({{"properties.json", R"({"PropertySO": {"currency": {"propertyName": "Currency"}}})"}});
    auto* currency = FindAsset<PropertySO>("currency");
    const auto amount = currency->GetNewInstance();
    amount->propertyValue = 1.5f;
    const auto copy = InstanceSerializer::DeserializeInstance<PropertyAmount>(
        InstanceSerializer::SerializeInstance(*amount));
    ASSERT_NE(copy, nullptr);
    EXPECT_EQ(copy->GetModel(), currency);
    EXPECT_EQ(copy->UID(), amount->UID());
    EXPECT_EQ(copy->propertyValue, 1.5f);
    EXPECT_EQ(InstanceSerializer::DeserializeInstance<PropertyAmount>("<html>"), nullptr);

    using Converter = SerializableDataAssetJsonConverter;
    EXPECT_EQ(Converter::ReadJson(Converter::WriteJson(currency)), currency);
    for (const char* text :
         {"null", "{}", R"({"guid": "PropertySO/currency"})", R"({"GUID": "gone"})", "{", "7"}) {
        EXPECT_EQ(Converter::ReadJson(text), nullptr) << text;
    }
}

}  // namespace
