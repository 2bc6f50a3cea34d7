#pragma once

class OptimizedPersistenceManager;

// Content with two or three of everything that a save keeps, a clock that stands, and the codec with a new
// player. `UnloadEverything` ends it.
OptimizedPersistenceManager& StartSmallGame();
