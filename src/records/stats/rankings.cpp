#include "records/stats/rankings.h"

const AssetClasses<RankableVariablesSO> rankingClasses;

void RankableVariablesSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("id", id);
}
