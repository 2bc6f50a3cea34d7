#include "records/save_text.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

std::vector<std::string_view> CutAll(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    while (const auto piece = CutPiece(text, separator)) pieces.push_back(*piece);
    return pieces;
}

TEST(SaveText, OnlyClosedPiecesCount) {
    EXPECT_EQ(CutAll("a~|b~|rest", '|'), (std::vector<std::string_view>{"a~", "b~"}));
    EXPECT_EQ(CutAll("||", '|'), (std::vector<std::string_view>{"", ""}));
    EXPECT_EQ(CutAll("", '|').size(), 0u);
    EXPECT_EQ(GetAttribute("a~b~rest", 1), "b");
    EXPECT_EQ(GetAttribute("a~b~rest", 2), "");
}

TEST(SaveText, GroupsAreFoundByTheirPlace) {
    const SaveGroups cut("5~|*date~v7~|*gold~IDL~2.5~3~|*unfinished");
    EXPECT_EQ(cut.count, 3);
    EXPECT_EQ(cut[SaveGroup::Resources], "gold~IDL~2.5~3~|");
    EXPECT_EQ(cut[SaveGroup::ShopLevels], "");

    const SaveGroups more(std::string(100, '*'));
    EXPECT_EQ(more.count, saveGroupCount);
    EXPECT_EQ(static_cast<int>(SaveGroup::ZombieCollectionBosses) + 1, 56);
    EXPECT_EQ(static_cast<int>(SaveGroup::PlayerName) + 1, 51);
}

TEST(SaveText, ErrorPagesAndCutTextsAreNoSave) {
    EXPECT_TRUE(IsSaveText("-5~|*"));
    for (const char* text : {"", "*", "5~|", "<html>*</html>", "x~|*"})
        EXPECT_FALSE(IsSaveText(text)) << text;
}

TEST(SaveText, SeparatorsAreRemovedFromAttributes) {
    const std::string text =
        SaveTextWriter().Add("NAME").Add("~Mr*|Lord~").EndElement().Add(-12).EndElement().EndGroup().Take();
    EXPECT_EQ(text, "NAME~MrLord~|-12~|*");
}

}  // namespace
