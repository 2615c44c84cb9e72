namespace KXFrameWork.Net;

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
