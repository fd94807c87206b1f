#pragma once

#include "core/json/JSONFile.h"
#include "engine/Engine.h"
#include "engine/data/Version.h"
#include "persistence/dataserver/DataServerRequest.h"

namespace game
{
// What a part of the game can be told without a new version of it: a document by name, and what is read from it. It begins with
// what the device has, and changes when the data server has news. Made by MakeAsset; whoever needs it keeps it.
class DynamicConfiguration : public Asset
{
    ENGINE_CLASS(DynamicConfiguration, Asset)

public:
    // Where a document comes from. One that an outside platform has sent may come on top of the server's.
    enum class eLocation
    {
        None,
        Local,
        DataServer,
        Swrve = 4,
        SwrveAndDataServer = 6,
        ABTest = 8,
    };

    // Names the document.
    virtual std::string Key() const = 0;
    // Whether it may begin with what the device has. Without that the defaults stay until the server answers.
    virtual bool IsCacheEnabled() const { return true; }
    // Called for each new document, before Updated.
    virtual void LoadFromJsonFile(const JSONFile& document) = 0;

    // Add handlers to Updated first: it may be raised from here.
    void Load();
    // Offers a document. An empty one changes nothing, nor does one that says the same as the present one.
    void Reload(JSONFile document);
    void LoadFromJsonString(std::string_view json);
    // For whoever offers a document, before it does so.
    void SetLocation(eLocation location);
    std::string_view Location() const { return NameOf(m_Location); }

    // There is a new document.
    Event<Ref<DynamicConfiguration>> Updated;
    // The server has answered with a document, be it new or not.
    Event<Ref<DynamicConfiguration>> ServerResponseReceived;
    // Whether a question has ended, be it with a document or in failure.
    bool DidReceiveServerResponse() const { return m_DidReceiveServerResponse; }
    // Whether the European rules on personal data hold for it. So it is until the server has said where the device is.
    bool IsGdprComplianceRequired() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
    // Can change a document before it is looked at.
    virtual void Preprocess(JSONFile&) {}
    // Not for the first version that a document says.
    virtual void OnVersionChanged(const Version&, const Version&) {}
    virtual void OnServerResponseError(const DataServerRequest&) {}
    // Takes a document without telling anybody. False when it has a mistake: what counted before goes on.
    bool Adopt(JSONFile document);

    // Empty until there is one.
    JSONFile m_Configuration;

private:
    void BeginWith(JSONFile document);
    void AskServer();
    void OnDataServerResponse(const DataServerRequest& request);
    void ReportLocation();
    void LoadMetadata();
    void WriteForDevelopers() const;

    Version m_Version;
    bool m_DidReceiveServerResponse = false;
    // Of the present document, and as it was last reported.
    eLocation m_Location = eLocation::Local, m_PreviousLocation = eLocation::None;
};
}
