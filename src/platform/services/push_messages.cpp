#include "platform/services/push_messages.h"

#include <map>

#include "platform/services/stand_in.h"

namespace {

StandIn service("push_messages");
std::map<int, PushListener> listeners;
int lastId = 0;
bool registersToken = true;

}  // namespace

void CheckPushDependencies(ServiceAnswer answer) { service.Answer(std::move(answer)); }

int AddPushListener(PushListener listener) {
    const int id = ++lastId;
    listeners.emplace(id, std::move(listener));
    // As on a phone, a listener that is added late still gets the token.
    service.Answer([id](const ServiceOutcome& outcome) {
        const auto found = listeners.find(id);
        if (found == listeners.end() || !outcome.IsCompleted() || !registersToken) return;
        if (const auto hear = found->second.tokenReceived) hear("local-token");
    });
    return id;
}

void RemovePushListener(int id) { listeners.erase(id); }

void SubscribeToTopic(const std::string& topic, ServiceAnswer answer) {
    service.Note("topic " + topic);
    service.Answer(std::move(answer));
}

void RequestPushPermission(ServiceAnswer answer) { service.Answer(std::move(answer)); }

bool RegistersTokenAtStart() { return registersToken; }
void SetRegistersTokenAtStart(bool registers) { registersToken = registers; }

void DeliverPushMessage(const PushMessage& message) {
    const auto current = listeners;  // a copy, because a listener may remove itself
    for (const auto& [id, listener] : current) {
        if (listener.messageReceived) listener.messageReceived(message);
    }
}
