#include "engine/content/content.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/content/prefab.h"
#include "platform/log.h"

namespace {

enum class Rarity { Common, Rare };
EnumNames NamesOf(Rarity) { return {"Common", "Rare"}; }

struct Price {
    int amount = 1;
    float factor = 1;
    void Fields(FieldList& fields) {
        fields("amount", amount);
        fields("factor", factor);
    }
};

struct Hat : Asset {
    std::string label = "no label";
    Rarity rarity = Rarity::Common;
    Color color;
    Vec2 size;
    bool isWorn = false;
    Hat* next = nullptr;
    std::vector<Price> prices;
    std::array<int, 2> range = {0, 1};

    void Fields(FieldList& fields) override {
        fields("label", label);
        fields("rarity", rarity);
        fields("color", color);
        fields("size", size);
        fields("isWorn", isWorn);
        fields("next", next);
        fields("prices", prices);
        fields("range", range);
    }
    void Check(const ContentComplaint& complain) const override {
        if (range[0] > range[1]) complain("range must not fall");
    }
};

const AssetClasses<Hat> classes;

TEST(Content, LoadsFieldsAndReferencesInAnyOrderAndWritesThemBack) {
    LoadContent({{"a.json", R"({"Hat": {
        // a comment
        "top": {"label": "Top", "rarity": "Rare", "color": "#10203040", "size": [1.5, 2], "isWorn": true,
                "next": "cap", "prices": [{"amount": 5, "factor": 0.1}, {}], "range": [3, 4]}}})"},
                 {"b.json", R"({"Hat": {"cap": {}, "beret": {}}})"}});
    EXPECT_THAT(GetContentErrors(), testing::IsEmpty());

    Hat* top = FindAsset<Hat>("top");
    ASSERT_NE(top, nullptr);
    EXPECT_EQ(top->next, FindAsset<Hat>("cap"));
    EXPECT_EQ(AllAssets<Hat>(), (std::vector{top, top->next, FindAsset<Hat>("beret")}));
    EXPECT_EQ(FindAsset<Hat>("bowler"), nullptr);

    const std::string written = WriteFields([&](FieldList& fields) { top->Fields(fields); });
    EXPECT_EQ(written, R"({"label":"Top","rarity":"Rare","color":"#10203040","size":[1.5,2.0],"isWorn":true,)"
                       R"("next":"cap","prices":[{"amount":5,"factor":0.1},{"amount":1,"factor":1.0}],)"
                       R"("range":[3,4]})");
    Hat copy;
    EXPECT_THAT(ReadFields(written, [&](FieldList& fields) { copy.Fields(fields); }), testing::IsEmpty());
    EXPECT_EQ(WriteFields([&](FieldList& fields) { copy.Fields(fields); }), written);
}

TEST(Content, EveryFaultNamesItsPlaceAndTheRestIsLoaded) {
    const int errorsBefore = CountLoggedErrors();
    LoadContent({{"hats.json", R"({"Hat": {
        "one": {"lable": "x", "prices": [{"amount": 3}, {"amont": 5, "factor": "much"}], "isWorn": 1},
        "two": {"next": "thre", "rarity": "Rar", "range": [1, 2, 3], "color": "red", "size": [1]},
        "three": {"range": [2, 1], "prices": [{"amount": 3000000000}, {"factor": 1e300}]}}})"}});
    EXPECT_THAT(GetContentErrors(),
                testing::ElementsAre(R"(hats.json "one": isWorn: must be true or false)",
                                     R"(hats.json "one": prices[1].factor: must be a number, without quotes)",
                                     R"(hats.json "one": prices[1]: no field "amont" (amount?))",
                                     R"(hats.json "one": no field "lable" (label?))",
                                     R"(hats.json "two": rarity: unknown value "Rar" (Rare?))",
                                     R"(hats.json "two": color: must be a colour like "#BF9D27")",
                                     R"(hats.json "two": size: must be 2 numbers in [])",
                                     R"(hats.json "two": next: no Hat "thre" (three?))",
                                     R"(hats.json "two": range: needs 2 entries and has 3)",
                                     R"(hats.json "three": prices[0].amount: must be a whole number)",
                                     R"(hats.json "three": prices[1].factor: is too large)",
                                     R"(hats.json "three": range must not fall)"));
    EXPECT_EQ(CountLoggedErrors() - errorsBefore, static_cast<int>(GetContentErrors().size()));
    EXPECT_EQ(FindAsset<Hat>("one")->prices[0].amount, 3);
}

TEST(Content, FaultsThatFollowFromAnotherAreNotReported) {
    LoadContent({{"bad.json", "{\"Hat\": {"},
                 {"hats.json",
                  R"({"Hatt": {}, "Hat": {"one": {"next": "two"}, "three": {}, "three": {}, "four": 4}})"},
                 {"more.json", R"({"Hat": {"one": {}}})"}});
    EXPECT_THAT(
        GetContentErrors(),
        testing::ElementsAre(testing::StartsWith("bad.json: parse error at line 1, column 10"),
                             R"(hats.json: "three" appears twice)", R"(hats.json: no class "Hatt" (Hat?))",
                             R"(hats.json "four": must be fields in {})",
                             R"(more.json "one": another file has one of this class and name)"));
}

// Somebody who copies a file to begin a new one may forget to change the name in it.
TEST(Content, ANameThatIsUsedTwiceInTheCodeIsReported) {
    LoadContent(std::vector<ContentFile>{});
    const RegisteredPrefab first("anvil", {}), second("anvil", {});
    EXPECT_EQ(GetLastLoggedError(), "two prefabs are named \"anvil\"");
}

}  // namespace
