#include "running_game.h"

#include <fmt/format.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "devtools/play/script/play_script.h"
#include "engine/content/content.h"
#include "engine/drawing/rasteriser.h"
#include "engine/interface/canvas.h"
#include "engine/objects/scenes.h"
#include "engine/screen.h"
#include "platform/files.h"
#include "platform/memory.h"
#include "scenes/app.h"
#include "scenes/server_choice.h"

namespace {

DrawList list;

}  // namespace

RunningGame::RunningGame()
    : folder(std::filesystem::temp_directory_path() / fmt::format("bench_{}", getpid())) {
    PrepareHeap();
    LoadContent("content");
    OpenPlayersFolder({.headless = true, .data = folder});
    ChooseServer(folder + "/server");
    LoadScene("Loading");
}

RunningGame::~RunningGame() {
    UnloadEverything();
    FinishWriting();
    std::filesystem::remove_all(folder);
}

void Play(const std::string& line, const std::function<void(float seconds)>& playFrame) {
    const std::string fault = PlayLine(line, {.playFrame = playFrame});
    if (fault.empty()) return;
    fmt::print(stderr, "{}: {}\n", line, fault);
    std::exit(1);
}

void BringFullParty() {
    for (const char* line :
         {"rich", "recruit dog parrot monkey turtle pig",
          "loadout skill_medals skill_acid skill_omega skill_prism skill_phosphor skill_falcon",
          "press \"Skill bar/Auto\"", "every 4 buy", "every 10 retry"})
        Play(line);
}

void PlayAndListFrame(float seconds) {
    StepFrame(seconds);
    list.Clear(GetScreenSize());
    DrawScreen(list);
}

void PlayAndDrawFrame() {
    static Bitmap bitmap(1080, 1920);
    PlayAndListFrame();
    Rasterize(list, bitmap);
}
