#pragma once

// Opens the fight: it fades in from black, and the clouds in front of it drift apart.
void BuildOpeningClouds();
