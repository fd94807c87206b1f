#pragma once

#include "engine/base/Fields.h"
#include "engine/data/Version.h"

namespace game
{
// The version of a part of the app, as data keeps it. One still being worked on ends in "-dev".
struct SerializableVersion
{
    static constexpr std::string_view DEV_SUFFIX = "-dev";

    SerializableVersion() = default;
    explicit SerializableVersion(const engine::Version& version) : m_Value(version.Text()) {}
    // Versions come in many forms, such as "1.4.0_beta" and "2_5". What holds no version counts as 0.0.
    static SerializableVersion Parse(std::string_view text);

    // None when it is empty.
    std::optional<engine::Version> ToVersion() const { return engine::Version::Parse(m_Value); }
    std::string Text() const { return m_Value + std::string(m_IsDev ? DEV_SUFFIX : ""); }

    std::string m_Value;
    bool m_IsDev = false;
    ENGINE_RECORD(m_Value, m_IsDev)
};
}
