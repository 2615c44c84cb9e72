namespace KXFrameWork.Net;

/// <summary>
/// Asks a web service where an address is: GET "/ipv4/", with these as parameters. The settings "IPQuery138.Oid", ".Mid"
/// and ".Token" name the account.
/// </summary>
public class IPQuery138
{
    public string? ip { get; set; }
    public string? oid { get; set; } = AppConfigLoader.SafeLoadAppConfig("IPQuery138.Oid", null);
    public string? mid { get; set; } = AppConfigLoader.SafeLoadAppConfig("IPQuery138.Mid", null);
    public string? token { get; set; } = AppConfigLoader.SafeLoadAppConfig("IPQuery138.Token", null);

    /// <summary>The request at a service. Null without an account, for then there is nothing to ask.</summary>
    public string? ToUrl(string service) =>
        token.Visible() && oid.Visible() && mid.Visible()
            ? $"{service.TrimEnd('/')}/ipv4/?ip={ip.UrlEncodeG()}&oid={oid.UrlEncodeG()}&mid={mid.UrlEncodeG()}&token={token.UrlEncodeG()}"
            : null;
}

/// <summary>The answer to <see cref="IPQuery138"/>.</summary>
public class IPLocation138
{
    public string? ret { get; set; }
    public string? ip { get; set; }

    /// <summary>Country, province, city and the like, from the largest on; then what isn't a place.</summary>
    public List<string?>? data { get; set; }

    public bool Success() => ret == "ok";

    public string Area() =>
        Success() ? string.Join('/', (data ?? []).Take(5).Where(static one => one.Visible()).Distinct()) : "ERR";
}
