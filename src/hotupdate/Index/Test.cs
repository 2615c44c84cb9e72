/*
 * Downloads the text at Address when the button is clicked, then logs the versions that it lists
 * or the error that parsing gave.
 */
namespace Booter;

/// <summary>Shows developers whether a list of versions can be read.</summary>
[OwnContent]
public sealed class Test : Component
{
    public string Address = "";
    public Button? Button;

    public static void ParseGameVersions(string contents)
    {
        try
        {
            // A null result or an empty list leaves only the prefix in the log.
            EngineConsole.Info($"GameVersions: {string.Join(", ", Helper.DeserializeXML<GameVersions>(contents)?.gameVersions.Select(version => version.DetailVersion) ?? [])}");
        }
        catch (InvalidOperationException e)
        {
            EngineConsole.Error($"GameVersions返回解析异常:{e}");
        }
    }

    protected override void OnWake() => Button?.Clicked = () => Download().Forget();

    private async Task Download() => ParseGameVersions(await Corvane.ResourceManager.WebDownload.Text(Address));
}
