namespace GameHost;

/// <summary>Everything that the services of one running game host share.</summary>
public sealed class Host : IDisposable
{
    public Host(HostOptions options, TimeProvider? clock = null)
    {
        Options = options;
        Clock = clock ?? TimeProvider.System;
        Database = HostDatabase.Open(options.Data);
        Database.CopyOnceADay(options.Data, Today);
        Records = new(Database);
        Players = new(Database);
        Accounts = new(Database);
        Sessions = new(Database);
        Content = new(Path.Combine(options.Content, "Host"));
        Matches = new(this);
    }

    /// <summary>The one that answers calls. Services are made anew for each call and find everything here.</summary>
    public static Host Current { get; set; } = null!;

    public HostOptions Options { get; }
    public HostDatabase Database { get; }
    public Records Records { get; }
    public PlayerFile Players { get; }
    public Accounts Accounts { get; }
    public Sessions Sessions { get; }
    public TimeProvider Clock { get; }
    public HostContent Content { get; }
    public RankedMatches Matches { get; }

    /// <summary>Where clients reach it.</summary>
    public string Address { get; internal set; } = "";

    /// <summary>Draws, pieces, and whatever else is left to chance.</summary>
    public Random Random { get; init; } = new();

    /// <summary>Days and hours begin as players in China see them.</summary>
    public DateTime Now => Clock.GetUtcNow().UtcDateTime.AddHours(8);

    public DateTime Today => Now.Date;

    internal SemaphoreSlim Gate { get; } = new(1);

    public void Dispose()
    {
        Matches.Dispose();
        Database.Dispose();
    }
}
