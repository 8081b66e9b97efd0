// A server on this computer that speaks HTTPS: OpenSSL's own, with the test at its other end.
#pragma once

#include <csignal>
#include <filesystem>
#include <poll.h>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

// Its standard input and output are one end of a socket pair, and line_ is the other. What a
// client sends is read there in the clear, and what is written there goes back to the client
// encrypted.
class StandInServer {
public:
    StandInServer() {
        // "$0" is the certificate's path, handed over as an argument so that the shell does not
        // interpret it. Port 0 lets the system choose a free one. With exec, openssl takes the
        // shell's place and process_ is the server itself.
        const std::string command =
            "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -subj /CN=test "
            "-addext subjectAltName=IP:127.0.0.1 -keyout \"$0\" -out \"$0\" 2>&1 && "
            "exec openssl s_server -cert \"$0\" -accept 127.0.0.1:0 2>&1";
        int ends[2];
        socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends);
        if ((process_ = fork()) == 0) {
            // Ends the server even if the test dies without running the destructor.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(ends[1], 0), dup2(ends[1], 1);
            execlp("sh", "sh", "-c", command.c_str(), certificate_.c_str(), nullptr);
            _exit(1);
        }
        // Without this the test would hold the server's end open itself and never see it close.
        close(ends[1]);
        line_ = ends[0];
        // The server prints this word and its address once it listens, so a finished constructor
        // means that it can be reached.
        ReadUpTo("ACCEPT ");
        host = ReadUpTo("\n");
        setenv("no_proxy", "127.0.0.1", 1);
    }
    ~StandInServer() {
        kill(process_, SIGKILL);
        // Collects the ended process, which would otherwise stay as a zombie.
        waitpid(process_, nullptr, 0);
        close(line_);
        std::filesystem::remove(certificate_);
        // BeTrusted changes the whole process, so later tests would inherit it.
        unsetenv("SSL_CERT_FILE");
    }

    void BeTrusted() const { setenv("SSL_CERT_FILE", certificate_.c_str(), 1); }

    // Waits for a post and answers it. Gives its address, a line break, and its body.
    std::string Answer(const std::string& status) {
        ReadUpTo("POST ");
        std::string request = ReadUpTo(" ") + "\n";
        ReadUpTo("Content-Length: ");
        const int length = std::stoi(ReadUpTo("\r\n"));
        ReadUpTo("\r\n\r\n");
        // The body has no end mark and is therefore counted by its announced length.
        for (int i = 0; i < length; ++i) request += Next();
        const std::string reply = "HTTP/1.1 " + status + "\r\nContent-Length: 2\r\n\r\nok";
        send(line_, reply.data(), reply.size(), MSG_NOSIGNAL);
        return request;
    }

    std::string host;

private:
    char Next() const {
        pollfd waiting{line_, POLLIN, 0};
        char letter = 0;
        if (poll(&waiting, 1, 60'000) != 1 || read(line_, &letter, 1) != 1)
            throw std::runtime_error("the stand-in has fallen silent");
        return letter;
    }
    std::string ReadUpTo(std::string_view end) const {
        // Reads letter by letter, so nothing after the end mark is taken from the next read. The
        // mark itself is left out of the result.
        std::string text;
        while (!text.ends_with(end)) text += Next();
        return text.substr(0, text.size() - end.size());
    }

    const std::filesystem::path certificate_ =
        std::filesystem::temp_directory_path() / ("stand-in-" + std::to_string(getpid()) + ".pem");
    pid_t process_ = 0;
    int line_ = -1;
};
