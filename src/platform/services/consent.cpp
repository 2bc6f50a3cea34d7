#include "platform/services/consent.h"

#include <nlohmann/json.hpp>

#include "platform/files.h"
#include "platform/services/stand_in.h"

namespace {

StandIn service("consent");

bool Read(const std::string& name) {
    const auto answers = nlohmann::json::parse(ReadFile(service.GetFile()).text, nullptr, false);
    return answers.is_object() && answers.contains(name) && answers[name] == true;
}

void Write(const std::string& name, bool value) {
    service.Note(name + (value ? " granted" : " declined"));
    auto answers = nlohmann::json::parse(ReadFile(service.GetFile()).text, nullptr, false);
    if (!answers.is_object()) answers = nlohmann::json::object();
    answers[name] = value;
    WriteFileInBackground(service.GetFile(), answers.dump(2));
}

}  // namespace

void SetTermsAccepted(bool accepted) { Write("terms", accepted); }
bool AreTermsAccepted() { return Read("terms"); }
void SetConsent(const std::string& purpose, bool granted) { Write("consent " + purpose, granted); }
bool HasConsent(const std::string& purpose) { return Read("consent " + purpose); }
