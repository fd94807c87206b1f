#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>

namespace game
{
// Services by the type that they were registered under, as a rule an interface. No other type of theirs finds them.
class ServiceLocator
{
public:
    // In place of an earlier one; none removes it.
    template <class T>
    void Set(std::shared_ptr<T> service)
    {
        if (service)
            m_Services[typeid(T)] = std::move(service);
        else
            m_Services.erase(typeid(T));
    }
    template <class T>
    std::shared_ptr<T> Get() const
    {
        const auto found = m_Services.find(typeid(T));
        return found == m_Services.end() ? nullptr : std::static_pointer_cast<T>(found->second);
    }
    void Clear() { m_Services.clear(); }

private:
    std::unordered_map<std::type_index, std::shared_ptr<void>> m_Services;
};
}
