#pragma once

class BoardConnectManager;
class Object;

// Shows the board in the statistics panel while its tab is chosen, and passes touches on to it. The cells are
// named "Cell 0 0" to "Cell 4 3".
void AddBoardView(Object& canvas, BoardConnectManager& board);
