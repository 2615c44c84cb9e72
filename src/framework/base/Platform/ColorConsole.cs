namespace MLib;

internal static class ColorConsole
{
    public static void WriteLine(ConsoleColor color, string line)
    {
        lock (ConsoleSyncObjHolder.The)
        {
            var before = Console.ForegroundColor;
            Console.ForegroundColor = color;
            try { Console.WriteLine(line); }
            finally { Console.ForegroundColor = before; }
        }
    }
}
