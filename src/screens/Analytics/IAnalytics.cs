namespace QinglanValley;

/// <summary>A service that counts what players do. Whoever brings one binds it: <c>Solo&lt;IAnalytics&gt;.Bind(...)</c>.</summary>
public interface IAnalytics
{
    void Track(string eventName, IReadOnlyDictionary<string, object?> properties);

    /// <summary>What follows belongs to this player.</summary>
    void Login(string userId);

    /// <summary>What follows belongs to nobody, until the next login.</summary>
    void Logout();
}
