#pragma once

#include "specialops/run/horde_manager.h"

// A run around a base in the middle of a field. Six waves walk up to the base, and the squad can shoot only
// while it is outside.
class HordeDefenseManager : public HordeManager {
public:
    static constexpr float baseRangeLimit = 5.75f;  // nobody shoots from inside this distance
    static constexpr float limitPosition = 35;      // the soldier cannot go farther

    int waves = 1;     // the current wave; 7 once the last one is won
    float speed = 10;  // world units a second, multiplied by the cards' effect

    void Wake() override;
    void Update() override;

    int GetWave() const override { return waves; }
    Object& GetBase() const { return *base; }
    void DamageBase(IdleNumber damage) { TakeHit(damage); }
    // Returns the free place in the yard that is nearest. Each place is given out only once.
    Vec2 GiveHumanSafePlace(Vec2 humanPosition);

private:
    void BuildField() override;
    HordeCharacterUnit& CreateCharacter() override;
    Object& GetLifeCarrier() const override { return *base; }
    void Begin() override;
    void CardTaken() override { Begin(); }
    void BombsFell() override;

    void MoveSquad(Vec2 followingPosition, float step);
    void ChooseCamera();
    void WaveEnded();

    Ref<Object> base, squadCharactersParent, nearView;
    std::vector<Vec2> safeHumanPlaces;
    Vec2 lastMovement;
    float secondsWaited = 0;  // since the squad reached the soldier, or since he turned around
};

HordeDefenseManager& GetDefense();
