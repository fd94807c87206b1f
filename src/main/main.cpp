/*
 * Reads the command line, then prints the help or runs the program and returns its result.
 */
#include "window/Program.h"

#include <iostream>

int main(int count, char** arguments)
{
    try
    {
        const engine::sOptions options = engine::ReadOptions({arguments + 1, std::size_t(count - 1)});
        if (options.m_IsHelp)
            std::cout << engine::HelpText();
        else
            return engine::RunProgram(options);
    }
    catch (const std::invalid_argument& mistake)
    {
        // This handler must stand before the one for std::exception, the base class, or mistaken
        // arguments would return 1 instead of 2.
        std::cerr << mistake.what() << '\n';
        return 2;
    }
    catch (const std::exception& failure)
    {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
