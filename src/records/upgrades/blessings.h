#pragma once

#include "records/new_instances.h"

class BlessingInstance;

// The value of a blessing at its level: 0.1 is 10 %.
class BlessingFormulaSO {
public:
    enum class Kind { Atk, Cooldown, Gold, Vip };
    friend EnumNames NamesOf(Kind) { return {"Atk", "Cooldown", "Gold", "Vip"}; }

    Kind formula = Kind::Gold;
    float baseBlessingValue = 0;
    std::vector<float> levelValues;  // only for `Vip`: percent at each whole level

    float CalculateBlessingValue(float currentLevel) const;
    void Fields(FieldList& fields);
};

class BlessingRepresentationSO {
public:
    std::string nameBlessing;
    std::string nameAbreviatedBlessing;  // also part of the names of its videos
    std::string description;
    std::string spriteBlessing;
    Color color;  // colour behind the picture

    void Fields(FieldList& fields);
};

// A bonus that players get for watching videos. Those in the menu last for a while; those of the Ad King are
// permanent.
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
    float level = 1;  // the fraction is the progress to the next level
    bool isActive = false;
    float currentBlessingCooldown = 0;  // seconds left
    bool autoBlessingActive = false;
    float currentBlessingValue = 0;  // follows from the level; not saved

    void Initialize();  // sets the values of a new player
    void SetCurrentBlessingValue();
    void Upgrade();  // adds what one video is worth at this level
};

// The player's blessings, one of each.
class BlessingsInstanceListSO : public InstanceListSO<BlessingInstance> {
public:
    BlessingInstance* Find(const BlessingSO* model) const;  // null if there is none
};

// Raised when a blessing from the menu is activated.
Event<>& OnBlessingObtained();
