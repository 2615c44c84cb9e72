namespace Engine.Desktop;

/// <summary>The options of a program: <c>--png title.png --player</c>.</summary>
public static class CommandLine
{
    /// <summary>What follows the option; null when it isn't there.</summary>
    public static string? Option(string[] args, string name) =>
        Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

    /// <summary>What can't be understood, for the one who wrote it; null when all can.</summary>
    /// <param name="args">The options.</param>
    /// <param name="options">Those with a value.</param>
    /// <param name="flags">Those without.</param>
    public static string? Problem(ReadOnlySpan<string> args, string[] options, params string[] flags)
    {
        for (var i = 0; i < args.Length; i++)
        {
            if (flags.Contains(args[i]))
                continue;
            if (!options.Contains(args[i]))
                return $"{args[i]}: unknown";
            if (++i == args.Length)
                return $"{args[^1]}: its value is missing";
        }
        return null;
    }
}
