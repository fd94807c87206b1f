/*
 * Puts a test online and gives it short ways to start the network and to load a catalogue, either
 * the packaged one or one from a string. Documents that are to be replaced have to be so before
 * StartNetwork.
 */
#pragma once

#include "engine/data/Picture.h"
#include "engine/net/Network.h"
#include "news/PemboNetworkInitializer.h"
#include "news/catalogue/PemboNetworkConfiguration.h"
#include "news/catalogue/PemboNetworkContentProvider.h"
#include "news/catalogue/PemboNetworkCreativesConfiguration.h"
#include "telemetry/player/PemboNetworkUser.h"
#include "tests/support/GameTest.h"

namespace game
{
// The maker's network, online, with the packaged documents or others.
class NetworkTest : public GameTest
{
protected:
    NetworkTest() { GoOnline(); }

    void StartNetwork() { Load<PemboNetworkInitializer>("Initialization/Modules/PemboNetwork")->Initialize(); }
    void StartNetwork(const std::string& configuration, const std::string& catalogue = "")
    {
        ReplaceResource("Configs/PemboNetwork.json", configuration);
        StartNetwork();
        if (!catalogue.empty())
            LoadCatalogue(catalogue);
    }
    static void LoadCatalogue(const std::string& document)
    {
        // The asset itself is not kept; what it has loaded is asked for through the static methods
        // of its class.
        MakeAsset<PemboNetworkCreativesConfiguration>()->LoadFromJsonString(document);
    }
    static void LoadCatalogue() { MakeAsset<PemboNetworkCreativesConfiguration>()->Load(); }

    // Two pixels, matching width times height, the second one fully transparent.
    static std::string SmallPicture() { return EncodePng({.m_Width = 2, .m_Height = 1, .m_Pixels = {{255, 0, 0, 255}, {0, 0, 0, 0}}}); }
    static PemboNetworkContentProvider& Provider() { return *PemboNetworkContentProvider::Instance(); }
};
}
