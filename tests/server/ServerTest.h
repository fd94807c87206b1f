#pragma once

#include "engine/data/Files.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/dataserver/DataServerClientSettings.h"
#include "telemetry/ABTest.h"
#include "tests/engine/net/TestServer.h"
#include "tests/news/NetworkTest.h"

namespace game
{
// What an owner does, with the commands of the folder "server" in a project of his own, and real servers on this machine. The game has the
// address and the key that the command has written into its settings.
class ServerTest : public NetworkTest
{
protected:
    ServerTest();
    ~ServerTest() override;

    // In the project's folder, and not for ever. What it says is left in "printed".
    int TryCall(const std::string& command) const;
    void Call(const std::string& command) const { ASSERT_EQ(TryCall(command), 0) << command << "\n" << ReadFile(m_Project / "printed"); }
    static bool HasProgram(const std::string& name)
    {
        return std::system(("PATH=$PATH:/usr/sbin command -v " + name + " > /dev/null").c_str()) == 0;
    }

    // Listens on the port until the test ends.
    void Serve(const std::string& command);
    void StopServer();
    std::string ServerLog() const { return ReadFile(m_Project / "asked"); }

    void Publish();
    // As the game is built for it.
    void BelieveServer();
    void StartClient();
    // What the game asks waits for its next batch.
    bool WaitUntil(const std::function<bool()>& isSo) { return GameTest::WaitUntil(isSo, 0.01f); }

    static std::filesystem::path ProjectAt(const std::string& port) { return std::filesystem::temp_directory_path() / ("project-" + port); }
    // No test beside this one has it, too.
    static std::string TakePort();

    const std::string m_Port = TakePort();
    const std::filesystem::path m_Project = ProjectAt(m_Port);
    const std::string m_Address = "http://127.0.0.1:" + m_Port + "/";

private:
    int m_Server = 0;
};
}
