#include "platform/web_over_http.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <cerrno>
#include <cstdlib>
#include <map>
#include <memory>

namespace {

// All transfers run side by side in one multi handle, which moves on in every frame: we need no threads or
// locks.
CURLM* transfers = nullptr;
bool waitsInEveryFrame = false;

struct Transfer {
    std::uint64_t id = 0;
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;
    std::string body, text;
    WebArrival arrived;

    ~Transfer() {
        curl_multi_remove_handle(transfers, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};
std::map<std::uint64_t, std::unique_ptr<Transfer>> running;

std::size_t Receive(char* data, std::size_t, std::size_t size, void* target) {
    std::string& text = static_cast<Transfer*>(target)->text;
    text.append(data, size);
    return text.size() > longestWebText ? 0 : size;  // 0 ends the transfer
}

// An office's proxy leads to other machines, never to a server on this one. For curl, this list replaces the
// user's own, so it includes the user's hosts; a single "*" means all.
std::string HostsWithoutProxy() {
    const std::string thisMachine = "localhost,127.0.0.0/8,::1";
    for (const char* variable : {"no_proxy", "NO_PROXY"}) {
        const char* value = std::getenv(variable);
        const std::string hosts = value ? value : "";
        if (!hosts.empty()) return hosts == "*" ? hosts : thisMachine + "," + hosts;
    }
    return thisMachine;
}

struct Ended {
    std::uint64_t id;
    CURLcode result;
};

std::vector<Ended> TakeEnded() {
    std::vector<Ended> ended;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(transfers, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        ended.push_back({transfer->id, message->data.result});
    }
    return ended;
}

// Returns false if this machine can reach nothing but itself.
bool HasNetwork() {
    ifaddrs* addresses = nullptr;
    if (getifaddrs(&addresses) != 0) return true;
    bool found = false;
    for (const ifaddrs* one = addresses; one && !found; one = one->ifa_next) {
        const int family = one->ifa_addr ? one->ifa_addr->sa_family : AF_UNSPEC;
        found = (family == AF_INET || family == AF_INET6) && (one->ifa_flags & IFF_RUNNING) &&
                !(one->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(addresses);
    return found;
}

std::string Read(const Transfer& transfer, CURLINFO kind) {
    const char* text = nullptr;
    curl_easy_getinfo(transfer.handle, kind, &text);
    return text ? text : "";
}

bool isServerHere = false;  // on this machine: it was reached without a network

// A machine that refuses a connection was reached, too. A late reply from elsewhere does not count: the
// network may have been lost since.
bool HasReachedThisMachine(const Transfer& transfer) {
    const std::string address = Read(transfer, CURLINFO_PRIMARY_IP);
    long fault = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_OS_ERRNO, &fault);
    return address.starts_with("127.") || address == "::1" || fault == ECONNREFUSED;
}

// A body holds the player's ID, and anyone who knows that can play as him. So if a request with a body is
// redirected, it is sent again only to the same address over HTTPS, never to the login page of a hotel.
bool SendAgainOverHttps(Transfer& transfer) {
    const std::string target = Read(transfer, CURLINFO_REDIRECT_URL);
    if (target.empty() || target != "https" + Read(transfer, CURLINFO_EFFECTIVE_URL).substr(4)) return false;
    transfer.text.clear();
    curl_multi_remove_handle(transfers, transfer.handle);
    curl_easy_setopt(transfer.handle, CURLOPT_URL, target.c_str());
    curl_multi_add_handle(transfers, transfer.handle);
    return true;
}

}  // namespace

void WaitForHttpInEveryFrame() { waitsInEveryFrame = true; }

void SendOverHttp(std::uint64_t id, const WebRequest& request, WebArrival arrived) {
    if (!transfers) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        transfers = curl_multi_init();
    }
    Transfer& transfer = *(running[id] = std::make_unique<Transfer>());
    transfer.id = id;
    transfer.arrived = std::move(arrived);
    transfer.body = request.body;
    for (const auto& [name, value] : request.headers) {
        transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
    }
    CURL* handle = transfer.handle;
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, request.method == WebRequest::Method::Get ? 1L : 0L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, static_cast<long>(request.timeoutSeconds));
    // Otherwise, after a time-out, the game freezes until the name server answers.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, static_cast<long>(deadConnectionSeconds));
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, static_cast<long>(deadConnectionSeconds));
    curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
    if (request.method == WebRequest::Method::Post) {
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, transfer.body.data());
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.body.size()));
        // Otherwise, curl first asks whether it may send a long body, and waits a second for the answer.
        transfer.headers = curl_slist_append(transfer.headers, "Expect:");
    }
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers);
    curl_multi_add_handle(transfers, handle);
}

void CancelOverHttp(std::uint64_t id) { running.erase(id); }

bool LacksNetwork() { return transfers && !isServerHere && !HasNetwork(); }

void ReceiveOverHttp() {
    if (running.empty()) return;
    int stillRunning = 0;
    curl_multi_perform(transfers, &stillRunning);
    while (waitsInEveryFrame && stillRunning > 0) {
        curl_multi_poll(transfers, nullptr, 0, 100, nullptr);
        curl_multi_perform(transfers, &stillRunning);
    }
    for (const auto& [id, result] : TakeEnded()) {
        // The callback of an earlier transfer may have cancelled this one.
        const auto found = running.find(id);
        if (found == running.end()) continue;
        // A server that redirects in a circle must not get the request again and again.
        if (result == CURLE_OK && SendAgainOverHttps(*found->second)) continue;
        const std::unique_ptr<Transfer> transfer = std::move(running.extract(found).mapped());
        const std::string redirect = Read(*transfer, CURLINFO_REDIRECT_URL);
        long status = 0;
        curl_easy_getinfo(transfer->handle, CURLINFO_RESPONSE_CODE, &status);
        if (HasReachedThisMachine(*transfer) && !HasNetwork()) isServerHere = true;
        // A text that is too long ends its transfer early, but still counts as a reply.
        if (redirect.empty() && (result == CURLE_OK || transfer->text.size() > longestWebText)) {
            transfer->arrived(static_cast<int>(status), std::move(transfer->text), "");
        } else {
            transfer->arrived(0, "", redirect.empty() ? curl_easy_strerror(result) : "sent to " + redirect);
        }
    }
}
