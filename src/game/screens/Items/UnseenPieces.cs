namespace QinglanValley;

/// <summary>
/// What the player has got and not looked at yet: until then it has a red dot. It is kept from one start to the next, for each
/// player by himself.
/// </summary>
public sealed class UnseenPieces
{
    private readonly string key;
    private readonly List<string> all;

    private UnseenPieces(string kind)
    {
        key = $"{GameHostApiCtrl.Current?.Root?.Uid ?? 0}{kind}";
        all = Read(World.Current.Preferences.GetText(key));
    }

    /// <summary>As it is kept now.</summary>
    public static UnseenPieces Equipment() => new("_NewEquipList");

    /// <inheritdoc cref="Equipment"/>
    public static UnseenPieces SynchroOrbs() => new("_NewSynchroOrbList");

    public int Count => all.Count;

    public bool Contains(string? uuid) => uuid is not null && all.Contains(uuid);

    /// <summary>These are here now, and no others: what was sold or used up is forgotten.</summary>
    /// <param name="isNew">Of those that aren't known to be unseen.</param>
    public void Update(IEnumerable<string?> owned, Func<string, bool> isNew)
    {
        var now = owned.OfType<string>().Where(uuid => all.Contains(uuid) || isNew(uuid)).ToList();
        if (now.SequenceEqual(all))
            return;
        all.Clear();
        all.AddRange(now);
        Save();
    }

    /// <summary>The player has looked at these. False when he had before.</summary>
    public bool See(params IEnumerable<string?> pieces)
    {
        if (pieces.Count(uuid => uuid is not null && all.Remove(uuid)) == 0)
            return false;
        Save();
        return true;
    }

    private void Save()
    {
        World.Current.Preferences.Set(key, KXJsonFacade.ToJson(all));
        World.Current.Preferences.Save();
    }

    private static List<string> Read(string text)
    {
        try
        {
            return text == "" ? [] : KXJsonFacade.FromJson<List<string>>(text) ?? [];
        }
        catch (Exception)
        {
            // Only dots are lost.
            return [];
        }
    }
}
