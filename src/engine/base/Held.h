#pragma once

#include "engine/base/Object.h"

namespace engine
{
void AddHolder(std::uint64_t id, int change) noexcept;

// Refers to something made at run time, such as a photo or a copied material, and keeps it. It is destroyed after the
// last of these is gone. A plain Ref keeps nothing.
template <class T>
class Held
{
public:
    Held() = default;
    Held(Ref<T> ref) : m_Ref(ref) { AddHolder(m_Ref.Id(), 1); }
    Held(const Held& other) : Held(other.m_Ref) {}
    template <class U, class = decltype(Ref<T>(Ref<U>()))>
    Held(const Held<U>& other) : Held(Ref<T>(Ref<U>(other)))
    {
    }
    Held& operator=(Held other)
    {
        std::swap(m_Ref, other.m_Ref);
        return *this;
    }
    ~Held() { AddHolder(m_Ref.Id(), -1); }

    operator Ref<T>() const { return m_Ref; }
    explicit operator bool() const { return bool(m_Ref); }
    T* operator->() const { return m_Ref.operator->(); }
    T& operator*() const { return *m_Ref; }
    std::uint64_t Id() const { return m_Ref.Id(); }

private:
    Ref<T> m_Ref;
};
}
