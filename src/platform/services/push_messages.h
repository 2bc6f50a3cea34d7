#pragma once

#include "platform/services/service.h"

// Messages that the game's makers send to all players.

struct PushMessage {
    bool hasNotification = false;
    std::string title, body, channelId;
    std::string from, link;
    ServiceFields data;
};
struct PushListener {
    std::function<void(const PushMessage&)> messageReceived;
    std::function<void(const std::string& token)> tokenReceived;  // never log the token
};

// Checks the other software on the phone that the service needs, and repairs it if possible. Attribution and
// crash reports also wait for this.
void CheckPushDependencies(ServiceAnswer answer);

int AddPushListener(PushListener listener);  // returns its id
void RemovePushListener(int id);
void SubscribeToTopic(const std::string& topic, ServiceAnswer answer);
void RequestPushPermission(ServiceAnswer answer);

bool RegistersTokenAtStart();
void SetRegistersTokenAtStart(bool registers);

// For play scripts and tests.
void DeliverPushMessage(const PushMessage& message);
