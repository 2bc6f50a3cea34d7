#pragma once

#include "specialops/run/horde_manager.h"

// A run around a base in the middle of a field: six waves walk up to it, and the squad shoots only while it
// stands outside.
class HordeDefenseManager : public HordeManager {
public:
    static constexpr float baseRangeLimit = 5.75f;  // nobody shoots from within
    static constexpr float limitPosition = 35;      // nobody walks farther

    int waves = 1;     // the one under way; 7 once the last is won
    float speed = 10;  // world units a second, times the cards' factor

    void Wake() override;
    void Update() override;

    int GetWave() const override { return waves; }
    Object& GetBase() const { return *base; }
    void DamageBase(IdleNumber damage) { TakeHit(damage); }
    // The free one that is nearest; each is handed out once.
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
    float secondsWaited = 0;  // by the squad, since it reached the soldier or he turned around
};

HordeDefenseManager& GetDefense();
