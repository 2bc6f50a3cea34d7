#pragma once

#include "records/new_instances.h"

class BlessingInstance;

// What a blessing is worth at its level: 0.1 is +10 %.
class BlessingFormulaSO {
public:
    enum class Kind { Atk, Cooldown, Gold, Vip };
    friend EnumNames NamesOf(Kind) { return {"Atk", "Cooldown", "Gold", "Vip"}; }

    Kind formula = Kind::Gold;
    float baseBlessingValue = 0;
    std::vector<float> levelValues;  // of the Vip kind: percent at each whole level

    float CalculateBlessingValue(float currentLevel) const;
    void Fields(FieldList& fields);
};

class BlessingRepresentationSO {
public:
    std::string nameBlessing;
    std::string nameAbreviatedBlessing;  // names its videos
    std::string description;
    std::string spriteBlessing;
    Color color;  // behind the picture

    void Fields(FieldList& fields);
};

// A bonus that rewarded videos bring: those of the menu for a while, the Ad King's for good.
class BlessingSO : public ModelSO<BlessingInstance> {
public:
    static constexpr int lastMenuLevel = 60, lastVipLevel = 10;

    int maxLevel = lastMenuLevel;
    float blessingTime = 0;  // seconds
    BlessingFormulaSO formula;
    BlessingRepresentationSO blessingRepresentation;

    bool IsVip() const { return maxLevel == lastVipLevel; }
    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

class BlessingInstance : public Instance<BlessingSO> {
public:
    float level = 1;  // its fraction is the way to the next
    bool isActive = false;
    float currentBlessingCooldown = 0;  // seconds left
    bool autoBlessingActive = false;
    float currentBlessingValue = 0;  // follows from the level; not saved

    void Initialize();  // as a new player has it
    void SetCurrentBlessingValue();
    void Upgrade();  // by what one video is worth at this level
};

// The player's blessings, one of each.
class BlessingsInstanceListSO : public InstanceListSO<BlessingInstance> {
public:
    BlessingInstance* Find(const BlessingSO* model) const;  // or none
};

// One of the menu was switched on.
Event<>& OnBlessingObtained();
