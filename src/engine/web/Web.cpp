/*
 * Encodes forms, checks host names, hands links to the browser and posts forms over HTTPS without
 * holding up the caller. A WebPost encodes its form before its thread starts; the thread runs
 * FaultOfPost, which sets up one libcurl request and lets Run drive it until it ends or a stop is
 * asked for. The outcome comes back as text, empty for success.
 */
#include "engine/web/Web.h"

#include <SDL_misc.h>
#include <cstdlib>
#include <curl/curl.h>
#include <memory>

namespace {

constexpr long kPatience = 20; // seconds
constexpr int kGlance = 20;    // milliseconds between looks at whether it is given up

// A failed escape gives null, which becomes an empty text; the result is copied before curl_free
// runs.
std::string Escaped(const std::string& text) {
    const std::unique_ptr<char, decltype(&curl_free)> escaped(
        curl_easy_escape(nullptr, text.data(), int(text.size())), curl_free);
    return escaped ? escaped.get() : "";
}

// Claims to have taken every byte, since libcurl treats any other count as a failed write.
size_t Ignore(char*, size_t size, size_t count, void*) { return size * count; }

// Uses the multi interface because a plain curl_easy_perform would not return between polls, where
// the stop is looked at.
CURLcode Run(CURL* request, const std::stop_token& stop) {
    const std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> all(curl_multi_init(),
                                                                    curl_multi_cleanup);
    curl_multi_add_handle(all.get(), request);
    int left = 0;
    while (curl_multi_perform(all.get(), &left) == CURLM_OK && left && !stop.stop_requested())
        curl_multi_poll(all.get(), nullptr, 0, kGlance, nullptr);
    const CURLMsg* end = curl_multi_info_read(all.get(), &left);
    // No message means that the transfer did not finish, as after a stop. The result is copied
    // before the handle is removed, which would invalidate the message.
    const CURLcode result = end ? end->data.result : CURLE_ABORTED_BY_CALLBACK;
    curl_multi_remove_handle(all.get(), request);
    return result;
}

std::string FaultOfPost(const std::string& address, const std::string& body,
                        const std::stop_token& stop) {
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> owned(curl_easy_init(),
                                                                    curl_easy_cleanup);
    CURL* const request = owned.get();
    curl_easy_setopt(request, CURLOPT_URL, address.c_str());
    curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "https");
    // libcurl keeps only the pointer, so the body must outlive Run.
    curl_easy_setopt(request, CURLOPT_POSTFIELDS, body.c_str());
    curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, Ignore);
    curl_easy_setopt(request, CURLOPT_TIMEOUT, kPatience);
    curl_easy_setopt(request, CURLOPT_NOSIGNAL, 1L);
    // The usual way to tell programs whom a computer trusts.
    if (const char* trusted = std::getenv("SSL_CERT_FILE"))
        curl_easy_setopt(request, CURLOPT_CAINFO, trusted);
    if (const CURLcode result = Run(request, stop)) return curl_easy_strerror(result);
    long status = 0;
    curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &status);
    // 204 / 100 is 2 and gives no fault; 404 gives "HTTP 404".
    return status / 100 == 2 ? "" : "HTTP " + std::to_string(status);
}

} // namespace

std::string Encoded(const Form& form) {
    std::string text;
    for (const auto& [name, value] : form)
        text += (text.empty() ? "" : "&") + Escaped(name) + "=" + Escaped(value);
    return text;
}

bool IsHostName(const std::string& text) {
    const auto belongs = [](unsigned char c) {
        return (c < 128 && std::isalnum(c)) || c == '.' || c == '-' || c == ':';
    };
    return text.size() <= 253 && std::ranges::all_of(text, belongs);
}

bool OpenInBrowser(const std::string& address) {
    return address.starts_with("https://") && SDL_OpenURL(address.c_str()) == 0;
}

WebPost::WebPost(std::string address, const Form& form)
    : thread_([this, address = std::move(address), body = Encoded(form)](std::stop_token stop) {
          // The fault is written before the atomic flag, so whoever sees IsDone() can read it.
          fault_ = FaultOfPost(address, body, stop);
          isDone_ = true;
      }) {}
