#include "records/upgrades/research.h"

#include <algorithm>
#include <cmath>

#include "records/stats/statistics.h"

const AssetClasses<ResearchPaceSO, ResearchSO> researchClasses;

void ResearchStructInfo::Fields(FieldList& fields) {
    fields("costUpgrade", costUpgrade);
    fields("multiplierBonus", multiplierBonus);
    fields("minutesTimeResearch", minutesTimeResearch);
}

void ResearchPaceSO::Fields(FieldList& fields) {
    fields("firstOre", firstOre);
    fields("oreGrowth", oreGrowth);
    fields("firstMinutes", firstMinutes);
    fields("minutesGrowth", minutesGrowth);
    fields("mostMinutes", mostMinutes);
}

void ResearchSO::Fields(FieldList& fields) {
    ModelSO::Fields(fields);
    fields("researchStructInfo", researchStructInfo);
    fields("researchTitle", researchTitle);
    fields("maxResearchLevel", maxResearchLevel);
    fields("spriteResearch", spriteResearch);
    fields("descriptionResearch", descriptionResearch);
    fields("statisticModel", statisticModel);
    fields("pace", pace);
    fields("firstStep", firstStep);
    fields("lastBonus", lastBonus);
    fields("levelInTree", levelInTree);
    fields("column", column);
    fields("dependentResearchs", dependentResearchs);
}

void ResearchSO::Complete() {
    if (maxResearchLevel == 0) maxResearchLevel = static_cast<int>(researchStructInfo.size());
    if (!pace || !researchStructInfo.empty()) return;
    for (int level = 0; level < maxResearchLevel; ++level) {
        const double ore = pace->firstOre * std::pow(pace->oreGrowth, firstStep + level);
        const double minutes = pace->firstMinutes * std::pow(pace->minutesGrowth, firstStep + level);
        researchStructInfo.push_back({Big(std::floor(ore)),
                                      Big(double{lastBonus} * (level + 1) / maxResearchLevel),
                                      static_cast<int>(std::min<double>(minutes, pace->mostMinutes))});
    }
}

void ResearchSO::Check(const ContentComplaint& complain) const {
    if (researchStructInfo.empty() || std::ssize(researchStructInfo) != maxResearchLevel)
        complain("researchStructInfo needs one step for each level");
    for (const ResearchSO* needed : dependentResearchs) {
        if (needed && needed->levelInTree >= levelInTree)
            complain("dependentResearchs must stand in earlier rows");
    }
}

std::string ResearchSO::DescriptionResearch(int step) const {
    const IdleNumber bonus =
        step < 0 ? IdleNumber() : researchStructInfo[std::min(step, maxResearchLevel - 1)].multiplierBonus;
    std::string text = descriptionResearch;
    if (const std::size_t place = text.find("{0}"); place != std::string::npos)
        text.replace(place, 3, bonus.ToString());
    return text;
}

const ResearchStructInfo& ResearchInstance::GetNextStep() const {
    return GetModel()->researchStructInfo[std::clamp(levelResearch, 0, GetModel()->maxResearchLevel - 1)];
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

Event<>& OnResearchStarted() {
    static Event<> event;
    return event;
}
