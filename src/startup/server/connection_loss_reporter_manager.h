#pragma once

#include <string>

#include "engine/objects/object.h"

// Remembers presses of the button on the server error panel, and reports them to the makers later, when there
// is internet.
class ConnectionLossReporterManager : public Component {
public:
    std::string playerPrefsKey = "ConnectionReport";

    void CreateReportString();
    void SendReports();

private:
    void SendAnalyticsEvents(const std::string& reports);
    static std::string ReturnRealActiveScene();
};

// Sends the remembered reports when its scene starts.
class ConnectionLossReporterAction : public Component {
public:
    void Start() override;
};
