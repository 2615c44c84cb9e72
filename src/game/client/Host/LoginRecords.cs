namespace K7.ServerAPI;

/// <summary>The logins that this machine remembers.</summary>
internal static class LoginRecords
{
    private const string KeyFile = "login.key";

    private static TokenVault Vault => field ??= new(PlaceOfKey());

    /// <summary>The newest first. What can't be read is put aside, so that the player can still log in.</summary>
    public static List<TokenLoginRecord> Load(string key)
    {
        var text = World.Current.Preferences.GetText(key, "");
        if (text.Length == 0)
            return [];
        try
        {
            return
            [
                .. (KXJsonFacade.FromJson<List<TokenLoginRecord>>(text) ?? [])
                    .Select(record => record with { Token = Vault.Open(record.Token) })
                    .Where(record => !string.IsNullOrEmpty(record.Token))
                    .OrderByDescending(record => record.LastLoginTime),
            ];
        }
        catch (Exception e)
        {
            KXUtils.LogError("登录记录无法读取：" + e.Message);
            World.Current.Preferences.Set(key + "_damaged", text);
            return [];
        }
    }

    public static void Save(string key, List<TokenLoginRecord> records) =>
        World.Current.Preferences.Set(key, KXJsonFacade.ToJson(records.ConvertAll(record => record with { Token = Vault.Seal(record.Token) })) ?? "");

    /// <summary>The player's own folder, which all copies of the game share. On Windows it was the program's before.</summary>
    private static string PlaceOfKey()
    {
        var (file, before) = (Path.Combine(KXAppEngine.PersistentDataPath, KeyFile), Path.Combine(KXAppEngine.ProjectRoot, KeyFile));
        // Other users of this copy of the game have their logins by the old one.
        if (!File.Exists(file) && File.Exists(before))
            Mini.EatException(() => File.Copy(before, file));
        return file;
    }
}

/// <summary>A login that needs no password the next time.</summary>
public record struct TokenLoginRecord
{
    public string? UserName { get; set; }

    /// <summary>From the passport host.</summary>
    public string? Token { get; set; }

    /// <summary>Seconds since 1970.</summary>
    public int LastLoginTime { get; set; }

    public string? ServerName { get; set; }

    /// <summary>The passport host that knows the token.</summary>
    public string? LoginAddr { get; set; }
}
