/*
 * Publishes packed content as the next version on an update server's folder. It binds the
 * framework, sorts the arguments and leaves the work to Release.PutOn. The exit code is 0 when the
 * version is out, 1 when publishing failed and 2 when the arguments were wrong.
 */
using MLib.Files;
using Publish;

const string silent = "--silent";

KXBasicConfig.NoLogo = true;
KXLogManagerConfig.UseDefaultMiniLogManager = true;
ContainerImpl.ColdBind();
Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
// The switch may stand anywhere; what is left is read by position.
var words = args.Where(static word => word != silent).ToArray();
// Any other word with two dashes is refused, even among the notes, so a mistyped switch doesn't
// end up in the players' text.
var unknown = Array.Find(words, static word => word.StartsWith("--", StringComparison.Ordinal));
if (unknown is not null || words is not [var content, var server, var address, var version, .. var notes] || !content.ExistsAsFolder())
{
    if (unknown is not null)
        Console.Error.WriteLine($"{unknown}: unknown");
    else if (words.Length > 0 && !words[0].ExistsAsFolder())
        Console.Error.WriteLine($"{words[0]}: there is no such folder");
    Console.Error.WriteLine("""
        usage: Publish CONTENT SERVER ADDRESS VERSION [NOTE...] [--silent]

        Makes the packed content of a build the newest version for all players.

        CONTENT   the folder StreamingAssets beside the built game
        SERVER    the folder that the update server publishes
        ADDRESS   the update server's address, https://updates.example.com
        VERSION   what players know the version as, 1.2
        NOTE      what is new, one line each
        --silent  players aren't asked before it is downloaded
        """);
    return 2;
}
try
{
    // Null means that the lists couldn't be written, which the log has told already.
    if (new Release(version, string.Join('\n', notes), args.Contains(silent)).PutOn(server, address, content) is not { } number)
        return 1;
    Console.WriteLine($"Version {version}.{number} is out");
    return 0;
}
catch (InvalidDataException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
