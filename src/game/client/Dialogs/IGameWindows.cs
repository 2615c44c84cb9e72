namespace QinglanValley;

/// <summary>The game's own screens, for code below them. Whoever has them binds this: <c>Solo&lt;IGameWindows&gt;.Bind(...)</c>.</summary>
public interface IGameWindows
{
    void ShowLogin();

    /// <summary>Opens the lobby, or brings back what was open before a battle.</summary>
    void ShowOrRestoreLobby();

    void ShowMail();

    void ShowRole(string key);
    void ShowSkill(string key);

    /// <summary>As they are in the running journey.</summary>
    void ShowRunRole(string key);

    /// <inheritdoc cref="ShowRunRole"/>
    void ShowRunSkill(string key);

    /// <summary>Lets the player choose a piece of equipment, a hero or an orb.</summary>
    void Select<T>(IReadOnlyList<T> items, Action<T> chosen);
}

/// <summary>What the game reads once its files are up to date.</summary>
public interface IGameContent
{
    /// <summary>Ends when the login can open.</summary>
    Task Load();
}

/// <summary>Brings the game's files up to date, and raises <see cref="FinishHotPatching"/> at the end.</summary>
public interface IBootScreen
{
    static int FinishHotPatching { get; } = StringId.StringToHash(nameof(FinishHotPatching));

    void Load();
}
