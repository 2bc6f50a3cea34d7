#include "devtools/pages/dev_page.h"

#include <fmt/format.h>

#include "engine/content/content.h"
#include "engine/objects/scenes.h"
#include "framework/number_text.h"
#include "platform/application.h"
#include "platform/log.h"
#include "records/player/player.h"
#include "startup/saving/persistency_manager.h"

void PlayerPage::DrawTool(DevToolLayout& layout) {
    if (IsSceneLoaded("Loading")) return;  // the old player's data is about to be replaced
    if (PlayerGameplayDataInstance* player = GetPlayerData()) Draw(layout, *player);
}

std::vector<Template>& ListDevComponents() {
    static std::vector<Template> components;
    return components;
}

std::optional<int> ReadTypedNumber(const std::string& text) {
    if (int number = 0; ReadInt(text, number)) return number;
    LogError(fmt::format("\"{}\" is not a whole number", text));
    return {};
}

void LogAndCopy(const std::string& text) {
    LogInfo(text);
    CopyToClipboard(text);
}

void SaveAll() {
    if (PersistencyManager* saves = PersistencyManager::get()) saves->SaveAll();
}

std::string DescribeAsset(const Asset* asset) {
    return asset ? fmt::format("{} ({})", asset->ID, GetClassName(typeid(*asset))) : "";
}
