#include "records/upgrades/research.h"

#include <algorithm>

#include "records/stats/statistics.h"

const AssetClasses<ResearchSO> researchClasses;

void ResearchStructInfo::Fields(FieldList& fields) {
    fields("costUpgrade", costUpgrade);
    fields("multiplierBonus", multiplierBonus);
    fields("minutesTimeResearch", minutesTimeResearch);
}

void ResearchSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("researchStructInfo", researchStructInfo);
    fields("statisticModel", statisticModel);
}

void ResearchSO::Check(const ContentComplaint& complain) const {
    if (!statisticModel) complain("has no statisticModel");
    if (researchStructInfo.empty()) complain("has no steps");
}

IdleNumber ResearchInstance::GetBonus() const {
    const std::vector<ResearchStructInfo>& steps = GetModel()->researchStructInfo;
    if (levelResearch < 1 || steps.empty()) return {};
    return steps[std::min<std::size_t>(levelResearch, steps.size()) - 1].multiplierBonus;
}

Event<>& OnResearchCompleted() {
    static Event<> event;
    return event;
}
