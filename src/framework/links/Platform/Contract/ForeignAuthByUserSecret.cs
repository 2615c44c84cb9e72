namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/User/ForeighAuthByUserSecret")]
public sealed class ForeignAuthByUserSecret : IReturn<ForeignAuthResponse>
{
    public string? Region { get; set; }
    public string? UserName { get; set; }

    /// <summary>As JSON: what proves who it is.</summary>
    public string? Secret { get; set; }
}
