namespace GameHost;

/// <summary>Everything that the services of one running game host share.</summary>
public sealed class Host : IDisposable
{
    public Host(HostOptions options, TimeProvider? clock = null)
    {
        Options = options;
        Clock = clock ?? TimeProvider.System;
        Database = HostDatabase.Open(options.Data);
        Records = new(Database, Clock);
        Players = new(Database);
        Accounts = new(Database);
        Sessions = new(Database);
        Content = new(Path.Combine(options.Content, "Host"));
        Matches = new(this);
        BeforeMods = new(this);
        if (Database.RestoredFrom is { } day)
            Restored(day);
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
    public BeforeMods BeforeMods { get; }

    /// <summary>What everybody counts as who logs in: nobody's papers are checked here.</summary>
    public RealNameUserType UserType { get; set; } = RealNameUserType.Adult;

    /// <summary>Where clients reach it.</summary>
    public string Address { get; internal set; } = "";

    /// <summary>Draws, pieces, and whatever else is left to chance.</summary>
    public Random Random { get; init; } = new();

    /// <summary>Days and hours begin as players in China see them.</summary>
    public DateTime Now => UtcNow.AddHours(8);

    /// <summary>For what is written down.</summary>
    public DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    public DateTime Today => Now.Date;

    internal SemaphoreSlim Gate { get; } = new(1);

    /// <summary>Whether there is room on the disk, as far as is known.</summary>
    internal async Task<bool> HasRoom()
    {
        if (!Database.IsFull)
            return true;
        await Gate.WaitAsync().ConfigureAwait(false);
        try
        {
            return Database.HasRoom();
        }
        finally
        {
            Gate.Release();
        }
    }

    /// <summary>What clients know is newer, so they have to load anew.</summary>
    private void Restored(string day)
    {
        Database.Begin();
        Sessions.EndAll();
        foreach (var uid in Players.All())
            Letters.TellOfCopy(this, uid, day);
        Database.Commit();
    }

    public void Dispose()
    {
        Matches.Dispose();
        Database.Dispose();
    }
}
