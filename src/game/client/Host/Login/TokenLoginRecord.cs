namespace K7.ServerAPI;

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
