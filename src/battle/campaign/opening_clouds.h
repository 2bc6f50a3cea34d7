#pragma once

// How the fight opens: it comes out of the dark, and the clouds before it drift apart.
void BuildOpeningClouds();
