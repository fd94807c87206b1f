/*
 * Builds a small project in the temporary folder, named after the port, runs commands in it
 * through the shell and takes it away after the test. Publish() lets the command write address and
 * key into the asset there, and BelieveServer() puts that asset in the place of the game's own, so
 * it has to come before StartClient().
 */
#include "tests/server/ServerTest.h"

#include "engine/resources/ResourceFolders.h"

#include <csignal>

namespace game
{
namespace
{
constexpr const char* ASSET = "Initialization/Settings/DataServerClient.asset";
}

// Without what the owner of this very project may have set up.
ServerTest::ServerTest()
{
    const std::filesystem::path project = ResourceFolders().front().parent_path();
    std::filesystem::create_directories(m_Project / "resources");
    std::filesystem::create_directory_symlink(project / "content", m_Project / "content");
    for (const char* const part : {"Configs", "Creatives"})
        std::filesystem::create_directory_symlink(project / "resources" / part, m_Project / "resources" / part);
    std::filesystem::create_directories(m_Project / "server");
    for (const char* const part : {"publish", "settings.md"})
        std::filesystem::copy(project / "server" / part, m_Project / "server" / part);
    WriteFile(m_Project / "resources" / ASSET, R"({ "type": "DataServerClientSettings", "m_BrandName": "Pembo", "m_AppName": "Railtots",
                                                    "m_ProductionURL": "", "m_PublicKey": "" })");
}

// create_directory() says false if the folder is there already, so the folder is the claim on the
// port: a test running beside this one gets another.
std::string ServerTest::TakePort()
{
    std::string port;
    do
        port = std::to_string(UnusedPort());
    while (!std::filesystem::create_directory(ProjectAt(port)));
    return port;
}

ServerTest::~ServerTest()
{
    StopServer();
    std::filesystem::remove_all(m_Project);
}

int ServerTest::TryCall(const std::string& command) const
{
    WriteFile(m_Project / "command", command);
    return std::system(("cd " + m_Project.string() + " && timeout 300 sh command > printed 2>&1").c_str());
}

void ServerTest::Serve(const std::string& command)
{
    // exec lets the server take the place of the shell, so that $! is its own number for kill().
    Call("(exec " + command + " > asked 2>&1 & echo $! > pid)");
    m_Server = std::stoi(ReadFile(m_Project / "pid"));
    // Tries up to 600 times with a pause of 0.1 seconds, so a server has at least a minute to
    // listen.
    Call("for i in $(seq 600); do python3 -c 'import socket; socket.create_connection((\"127.0.0.1\", " + m_Port +
         "))' 2> /dev/null && exit 0; sleep 0.1; done; exit 1");
}

void ServerTest::StopServer()
{
    // The number is set to 0, so a test may stop the server itself and the destructor then sends
    // no second signal.
    if (const int server = std::exchange(m_Server, 0))
        kill(server, SIGTERM);
}

void ServerTest::Publish()
{
    Call("server/publish site " + m_Address);
    BelieveServer();
}

void ServerTest::BelieveServer() { ReplaceResource(ASSET, ReadFile(m_Project / "resources" / ASSET)); }

void ServerTest::StartClient()
{
    ABTest::Initialize();
    DataServerClient::Instance()->Initialize(*DataServerClientSettings::Get(), "", DataServerClient::eDataServerCallbackMode::Additive);
}
}
