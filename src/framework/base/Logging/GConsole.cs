/*
 * Formats a message through LogText and writes it in red.
 */
namespace MLib;

public static class GConsole
{
    public static void WriteLineError(string format, params object?[] args) =>
        ColorConsole.WriteLine(ConsoleColor.Red, LogText.Format(format, args));
}
