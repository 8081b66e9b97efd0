/*
 * Follows an error from the window that shows it to the server that receives the report.
 * LongMessageTest covers the window alone: its button, its keys and errors thrown by components.
 * ProblemReportTest adds a local HTTPS server, sends with a click, lets the server answer and then
 * runs frames until the window tells the outcome. BeTrusted has to come before the click, or the
 * certificate is refused.
 */
#include "core/Version.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "engine/ui/Controls.h"
#include "engine/web/Web.h"
#include "game/WithHud.h"
#include "game/core/StandInServer.h"

namespace {

using namespace std::chrono_literals;

struct LongMessageTest : HudTest {
    void Show(const std::string& text, bool canBeSent = true) {
        CanvasSerihuLongManager::Instance()->Show("Error Dpos", text, canBeSent);
        Frames(1);
    }
    std::string SendLabel() const {
        const auto* button = game.layers.Find<ui::Button>("send");
        // Empty means that there is no such button, which the tests use as a sign that nothing can
        // be sent.
        return button ? button->label : "";
    }
};

struct ProblemReportTest : LongMessageTest {
    // The server member is complete by now, so its host with the port is known.
    ProblemReportTest() { settings.ReportHost = server.host; }
    void AwaitOutcome() {
        // The answer arrives in real time but reaches the window only through frames, so both have
        // to pass. After 6000 rounds of 10 milliseconds, about a minute, it gives up instead of
        // hanging.
        for (int i = 0; i < 6000 && SendLabel() == "Sending..."; ++i) {
            std::this_thread::sleep_for(10ms);
            Frames(1);
        }
    }

    StandInServer server;
    const std::string address =
        "/report?gname=tsubame-town&ver=" + std::string(kVersion) + "&free=free";
};

TEST_F(LongMessageTest, WithoutAHostTheButtonSaysSoAndASpeechHasNone) {
    // No host at all, one with a path and a query, and one with a user part: each is turned down
    // before anything is sent.
    for (const char* host : {"", "example.org/?x=", "me@example.org"}) {
        settings.ReportHost = host;
        Show("broken");
        EXPECT_EQ(SendLabel(), "No address for reports is set") << host;
        EXPECT_FALSE(CanClick("send"));
    }
    Show("Once upon a time", false);
    EXPECT_EQ(Read("long text"), "Once upon a time");
    EXPECT_EQ(SendLabel(), "");
}

TEST_F(LongMessageTest, KeysScrollItAndCloseIt) {
    // A hundred line breaks make the text higher than its window, so that there is something to
    // scroll.
    Show(std::string(100, '\n'));
    const float top = game.layers.Find("long text")->Area().min.y;
    game.layers.Push(ui::Key::Down, ui::Device::Gamepad);
    Frames(1);
    EXPECT_LT(game.layers.Find("long text")->Area().min.y, top);
    game.layers.Push(ui::Key::Accept, ui::Device::Gamepad);
    EXPECT_FALSE(game.layers.IsWindowOpen());
}

TEST_F(LongMessageTest, AnUnexpectedErrorIsShownOnceHoweverOftenAndToWhomeverItHappens) {
    struct Juggler : ComponentOf<Juggler> {
        void Frame() override { throw std::runtime_error("a ball is missing"); }
    };
    // Both throw in every frame, but only the first to do so is named. Once closed, the window
    // stays away although the errors go on.
    for (const char* name : {"Aki", "Ben"}) game.world.Add(name).Add<Juggler>();
    ui::Canvas& canvas = game.layers.Add();
    canvas
        .Add<ui::Button>(ui::Place{}, "Juggle", ui::Icon::None,
                         [] { throw std::runtime_error("a button without juggler"); })
        .name = "juggle";
    expectedErrors = 3;
    Frames(2);
    EXPECT_TRUE(CanvasSerihuLongManager::Instance()->Sname.ends_with("Juggler::Frame"));
    EXPECT_EQ(Read("long text"), "a ball is missing (Aki)");
    EXPECT_NE(SendLabel(), "");
    Click("done");
    Frames(5);
    EXPECT_EQ(Read("long text"), "");
    // The second click throws the same error and opens nothing, so there is no window to close in
    // that round.
    for (const char* told : {"a button without juggler", ""}) {
        Click("juggle");
        EXPECT_EQ(Read("long text"), told);
        if (*told) Click("done");
    }
}

TEST_F(ProblemReportTest, ItArrivesEncodedAndWithoutFoldersOrTypedNames) {
    server.BeTrusted();
    status.NameChange = true;
    status.Name = "Secret";
    // Contains everything that has to be changed: the typed name becomes "#8", the path shrinks to
    // its last part, and special characters are encoded, é as the two bytes C3 A9.
    Show("Secret&é=1/2 in \"/home/anna/saves.db\"");
    Click("send");
    EXPECT_FALSE(CanClick("send"));
    // Blocks until the post has arrived, so the check that the button is off has to come before
    // it.
    EXPECT_EQ(server.Answer("200 OK"),
              address + "&lang=eng&w=1\n"
                        "kaki=Error%20Dpos%20%238%26%C3%A9%3D1%2F2%20in%20%22saves.db%22");
    AwaitOutcome();
    EXPECT_EQ(Read("long text"), "Report sent. Thank you!");
    EXPECT_EQ(SendLabel(), "");
}

TEST_F(ProblemReportTest, ARefusedOneSaysWhyAndCanBeSentAgainAlsoWithTheWindowClosed) {
    server.BeTrusted();
    Show("broken");
    Click("send");
    server.Answer("503 Busy");
    AwaitOutcome();
    EXPECT_EQ(Read("report fault"), "The report couldn't be sent: HTTP 503");
    // The second attempt is built anew: in Japanese the address has no language part. Closing the
    // window does not stop a report on its way.
    Localize::Instance()->CurrentLanguage = "Japanese";
    Click("send");
    Click("close");
    EXPECT_EQ(server.Answer("200 OK"), address + "&w=1\nkaki=Error%20Dpos%20broken");
}

TEST_F(ProblemReportTest, NothingGoesToAStrangerOrInTheClear) {
    // BeTrusted is not called here, so the server's self-signed certificate is refused and the
    // fault says so.
    Show("broken");
    Click("send");
    AwaitOutcome();
    EXPECT_NE(Read("report fault").find("certificate"), std::string::npos) << Read("report fault");

    const WebPost plain("http://" + server.host, {{"a", "b"}});
    while (!plain.IsDone()) std::this_thread::sleep_for(1ms);
    EXPECT_EQ(plain.Fault(), "Unsupported protocol");
    EXPECT_FALSE(OpenInBrowser("file:///etc/passwd"));
}

} // namespace
