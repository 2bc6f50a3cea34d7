#pragma once

class Object;

// A street, the soldier with his companions, and zombies who stand still and come again when they fall.
void BuildRange(Object& range);

// From normal speed to double, or back.
void SwitchGameSpeed();
