/*
 * Carries an optional record file and gets a string back.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/endudpping")]
public sealed class EndUDPPing : IReturn<string>
{
    public string? RecordFile { get; set; }
}
