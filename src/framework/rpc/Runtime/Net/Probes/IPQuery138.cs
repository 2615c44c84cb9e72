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
