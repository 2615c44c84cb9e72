namespace GameHost;

/// <summary>What a game host is started with.</summary>
public sealed record HostOptions
{
    private static readonly string[] known = ["--data", "--content", "--newer", "--mod-tables", "--mods", "--battles", "--port", "--developers"];

    /// <summary>The folder that holds all players.</summary>
    public required string Data { get; init; }

    /// <summary>The folder with the game's tables and with what the host hands out.</summary>
    public required string Content { get; init; }

    /// <summary>Files that are newer than those of their names in <see cref="Content"/>: the game's tables, patches for them, and whatever else it reads.</summary>
    public IReadOnlyList<string> Newer { get; init; } = [];

    /// <summary>Has a line for each file with rows of mods, which take their place among those of the game in this order.</summary>
    public string? ModTables { get; init; }

    /// <summary>Has a line for each mod that the player has.</summary>
    public string? Mods { get; init; }

    /// <summary>A folder with the rules of battles, when they are newer than those in <see cref="Content"/>.</summary>
    public string? Battles { get; init; }

    /// <summary>0 leaves the choice to the system.</summary>
    public int Port { get; init; }

    /// <summary>
    /// Part of the address, so that nobody finds the host who wasn't told of it. A host that takes another one's place gets it by the
    /// environment: the arguments of a program can be read by everybody.
    /// </summary>
    public string Path { get; init; } = "";

    /// <summary>Lets developers change players at will.</summary>
    public bool ForDevelopers { get; init; }

    public static bool TryRead(string[] args, out HostOptions options)
    {
        var values = new Dictionary<string, string>();
        for (var i = 0; i + 1 < args.Length; i += 2)
            values[args[i]] = args[i + 1];
        ushort port = 0;
        var isSound = args.Length % 2 == 0 && values.Keys.All(known.Contains)
            && (!values.TryGetValue("--port", out var text) || ushort.TryParse(text, out port));
        options = new()
        {
            Data = values.GetValueOrDefault("--data", ""),
            Content = values.GetValueOrDefault("--content", AppContext.BaseDirectory),
            Newer = All("--newer"),
            ModTables = values.GetValueOrDefault("--mod-tables"),
            Mods = values.GetValueOrDefault("--mods"),
            Battles = values.GetValueOrDefault("--battles"),
            Port = port,
            Path = Environment.GetEnvironmentVariable("GameHostPath") ?? Accounts.RandomToken(),
            ForDevelopers = values.GetValueOrDefault("--developers") == "yes",
        };
        string[] All(string name) => [.. args.Chunk(2).Where(pair => pair.Length == 2 && pair[0] == name).Select(pair => pair[1])];

        return isSound && options.Data != "" && Directory.Exists(System.IO.Path.Combine(options.Content, "StreamingAssets"));
    }
}
