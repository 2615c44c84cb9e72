/*
 * Calls /endudpping with an optional RecordFile and gets text back.
 */
namespace KXFrameWork.Basalt.Support;

[PlatformRoute("/endudpping")]
public sealed class EndUDPPing : IReturn<string>
{
    public string? RecordFile { get; set; }
}
