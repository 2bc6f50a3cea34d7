// The game as its developers start it. shipped/main.cpp is the one that players get.

#include "devtools/pages/dev_tools_manager.h"
#include "devtools/play/script/play_script.h"
#include "scenes/app.h"

int main(int argc, char** argv) {
    const DeveloperTools tools = {PlayScript, DescribePlayScripts, StartDeveloperTools};
    return RunApp({argv + 1, argv + argc}, &tools);
}
