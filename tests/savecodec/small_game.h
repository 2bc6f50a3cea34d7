#pragma once

class OptimizedPersistenceManager;

// Starts a game with some of everything that a save keeps, a clock that stands still, and the codec with a
// new player. Call `UnloadEverything` at the end.
OptimizedPersistenceManager& StartSmallGame();
