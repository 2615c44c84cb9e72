using System.Globalization;
using System.Xml.Linq;
using Corvane.ResourceManager;
using MLib.Files;

namespace Publish;

/// <summary>A new version of the game's content.</summary>
/// <param name="Version">As players see it, such as 1.2.</param>
/// <param name="Notes">What they are told about it.</param>
/// <param name="IsSilent">They aren't asked before it is downloaded.</param>
internal sealed record Release(string Version, string Notes, bool IsSilent)
{
    /// <summary>It belongs to the program, which reads it before any update.</summary>
    private const string BuiltIn = "builtin.pack";

    private const string Branch = "test", BooterBranch = "veloratest";

    /// <summary>Puts it onto a server, whose players get it from then on.</summary>
    /// <param name="content">The packed content of a build.</param>
    /// <param name="server">The folder that the server publishes.</param>
    /// <param name="address">The server's address.</param>
    /// <returns>Its number, or null when it couldn't be done.</returns>
    /// <exception cref="InvalidDataException">Players couldn't use it.</exception>
    public int? PutOn(string server, string address, string content)
    {
        UpdateServer.MustBeSafe(address);
        if (!content.Sub(KXEngineEnv.ResourceABIndexABNameV2).ExistsAsFile())
            throw new InvalidDataException($"{content} has no packed content; it is in StreamingAssets beside the built game");
        var all = server.Sub("static/hotpatch").CreateDir();
        var number = Directory.GetDirectories(all).Select(static folder => int.TryParse(Path.GetFileName(folder), out var known) ? known : 0).Append(0).Max() + 1;
        var folder = all.Sub(number.ToString(CultureInfo.InvariantCulture));
        foreach (var file in content.GetTopFiles().Where(static file => file.Name != BuiltIn))
            file.CopyTo(folder.Sub(PatchLists.Desktop).CreateDir().Sub(file.Name));
        if (!HotPatchTools.GenHotPatchIndexFile(folder, address.TrimEnd('/') + "/static/"))
            return null;

        var patches = XElement.Load(folder.Sub(PatchLists.ListOf(PatchLists.Desktop)));
        patches.SetAttributeValue("content", Notes);
        if (IsSilent)
            patches.SetAttributeValue("kickofftype", "silent");
        // The index comes last: whoever reads it finds everything that it names.
        Write(server, Branch, new("gameversion", new XAttribute("v", Version), patches));
        // One that is there already names the game's code.
        if (!Index(server, BooterBranch).ExistsAsFile())
            Write(server, BooterBranch, new("gameversion", new XAttribute("v", Version)));
        return number;
    }

    private static void Write(string server, string branch, XElement index) =>
        Index(server, branch).ReplaceBy(file => index.Save(file));

    private static string Index(string server, string branch) => server.Sub($"rv58index/{branch}/gameversion.xml");
}
