// The game as players get it: linked without the devtools room.

#include "scenes/app.h"

int main(int argc, char** argv) { return RunApp({argv + 1, argv + argc}, nullptr); }
