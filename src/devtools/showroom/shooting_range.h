#pragma once

class Object;

// A street, the soldier with his companions, and zombies that stand still and are replaced when they fall.
void BuildRange(Object& range);

// Switches between normal and double speed.
void SwitchGameSpeed();
