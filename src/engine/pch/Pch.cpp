// Exists so that the precompiled header of all subsystems has a home.
