#include "framework/collection.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

// Declared first, because a model and its records refer to each other.
class CoinInstance;
class CoinSO : public ModelSO<CoinInstance> {
public:
    int worth = 1;
    void Fields(FieldList& fields) override;
};
class CoinInstance : public Instance<CoinSO> {
public:
    int count = 0;
    void Fields(FieldList& fields) {
        Instance::Fields(fields);
        fields("count", count);
    }
};
struct CoinInstanceListSO : CollectionSO<std::shared_ptr<CoinInstance>> {};
struct CoinModelListSO : CollectionSO<CoinSO*> {};

void CoinSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("worth", worth);
}
const AssetClasses<CoinSO, CoinInstanceListSO, CoinModelListSO> classes;

struct Listener : Tracked {
    std::string heard;
    explicit Listener(CoinInstanceListSO& list) {
        using Coin = std::shared_ptr<CoinInstance>;
        list.OnItemAdded.Add(
            *this, [&](const Coin& coin) { heard += "added " + std::to_string(coin->count) + " "; });
        list.OnItemRemoved.Add(*this, [&](const Coin&) { heard += "removed "; });
        list.OnCollectionUpdated.Add(*this, [&] { heard += "updated "; });
        list.OnInstanceAdded.Add(*this, [&] { heard += "one more "; });
        list.OnInstanceRemoved.Add(*this, [&] { heard += "one less "; });
    }
    std::string Take() { return std::exchange(heard, {}); }
};

TEST(Collection, ReportsEveryItemThatIsAddedOrRemoved) {
    CoinSO gold;
    CoinInstanceListSO purse;
    Listener listener(purse);
    EXPECT_EQ(purse.GetUnique(), nullptr);
    EXPECT_EQ(purse.GetRandomItems(3), (std::vector<std::shared_ptr<CoinInstance>>(3)));

    const auto first = gold.GetNewInstance(), second = gold.GetNewInstance();
    first->count = 5;
    EXPECT_EQ(first->GetModel(), &gold);
    purse.AddItem(first);
    EXPECT_EQ(listener.Take(), "added 5 updated one more ");
    purse.AddItem(first);
    purse.RemoveItem(second);
    EXPECT_EQ(listener.Take(), "");
    purse.AddItem({second, second});
    EXPECT_EQ(listener.Take(), "updated ");
    EXPECT_EQ(purse.GetCount(), 3);
    purse.RemoveItem(second);
    EXPECT_EQ(listener.Take(), "removed updated one less ");
    purse.SetUnique(first);
    EXPECT_EQ(listener.Take(), "added 5 updated one more ");
    EXPECT_EQ(purse.GetItems(), std::vector{first});
}

TEST(Collection, FindsARecordAgainByItsUid) {
    CoinInstanceListSO purse;
    const auto coin = std::make_shared<CoinInstance>();
    EXPECT_THAT(coin->UID(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    purse.AddItem(std::make_shared<CoinInstance>());
    purse.AddItem(coin);
    const auto copy = std::make_shared<CoinInstance>(*coin);
    EXPECT_EQ(purse.GetItemWithSameUID(copy), coin);
    EXPECT_EQ(purse.GetItemWithSameUID(std::make_shared<CoinInstance>()), nullptr);
}

TEST(Collection, RandomPicksWithoutRepetition) {
    CoinSO coins[5];
    CoinModelListSO list;
    for (CoinSO& coin : coins) list.AddItem(&coin);
    for (int wanted : {0, 3, 5, 9}) {
        std::vector<CoinSO*> picked = list.GetRandomDifferentItems(wanted);
        EXPECT_EQ(static_cast<int>(picked.size()), std::min(wanted, 5));
        std::sort(picked.begin(), picked.end());
        EXPECT_EQ(std::unique(picked.begin(), picked.end()), picked.end());
    }
    EXPECT_EQ(list.GetCount(), 5);
}

TEST(Collection, DesignersFillLists) {
    LoadContent({{"coins.json", R"({
        "CoinModelListSO": {"all": {"_collectionList": ["gold", "silver"]}},
        "CoinInstanceListSO": {"start": {"_collectionList": [{"_model": "gold", "count": 7}]}},
        "CoinSO": {"gold": {"worth": 100}, "silver": {}}})"}});
    EXPECT_THAT(GetContentErrors(), testing::IsEmpty());
    EXPECT_EQ(FindAsset<CoinModelListSO>("all")->GetItems(), AllAssets<CoinSO>());
    const auto coin = FindAsset<CoinInstanceListSO>("start")->GetUnique();
    EXPECT_EQ(coin->count, 7);
    EXPECT_EQ(coin->GetModel()->worth, 100);
}

TEST(Collection, TakesOnlyItemsOfItsTypeFromCodeThatDoesNotKnowIt) {
    CoinSO gold;
    CoinInstanceListSO purse;
    CoinModelListSO kinds;
    const ICollection::AnyItem coin = gold.GetNewInstance(), kind(ICollection::AnyItem(), &gold);
    for (ICollection* list : std::initializer_list<ICollection*>{&purse, &kinds}) {
        EXPECT_EQ(list->GetUnique(), nullptr);
        list->AddItem(coin);
        list->AddItem(kind);
        list->AddItem(nullptr);
    }
    EXPECT_THAT(static_cast<ICollection&>(purse).GetItems(), testing::ElementsAre(coin));
    EXPECT_THAT(static_cast<ICollection&>(kinds).GetItems(), testing::ElementsAre(kind));
    EXPECT_THAT(kinds.GetModels(), testing::ElementsAre(&gold));
    EXPECT_THAT(purse.GetModels(), testing::IsEmpty());
}

}  // namespace
