/*
 * Checks the arguments, takes a turn on the state file, then packs either the content or one mod
 * and reports what came of it. The exit code is 2 for wrong arguments, 1 when the build found
 * problems, which go to the error stream, and 0 otherwise.
 */
using System.Diagnostics;
using ContentBuild;
using Engine;

var missing = args.Take(2).FirstOrDefault(static folder => !Directory.Exists(folder));
// Four arguments pack the content and six a mod; with five, MOD lacks its NAME and the usage is
// shown.
if (missing is not null || args is not [var content, var classes, var output, var state, .. var mod] || mod.Length is not (0 or 2))
{
    if (missing is not null)
        Console.Error.WriteLine($"{missing}: there is no such folder");
    Console.Error.WriteLine("usage: ContentBuild CONTENT CLASSES OUTPUT STATE [MOD NAME]");
    Console.Error.WriteLine("Packs the folder CONTENT into bundles below OUTPUT. CLASSES is the folder of the program's libraries,");
    Console.Error.WriteLine("STATE a file in which it remembers what it did, so that the next build does only what is new.");
    Console.Error.WriteLine("With the folder MOD it packs the assets of that mod, called NAME, instead, which may refer to what is in CONTENT.");
    return 2;
}

var time = Stopwatch.StartNew();
// Held until the program ends, so it spans the whole build.
using var turn = await Turn.Take(state);
var packed = mod is [var folder, var name] ? new ModFolder(folder, name) : null;
// What the game refuses of mods shows here.
Assets.IsTrusted = key => packed is null || !key.StartsWith(packed.Root, StringComparison.Ordinal);
var build = new Build(content, classes, output, state, packed);
if (!build.Run())
{
    foreach (var problem in build.Problems)
        Console.Error.WriteLine(problem);
    return 1;
}
if (build.Changed.Count > 0)
    Console.WriteLine($"Content: {build.Changed.Count} files new in {time.Elapsed.TotalSeconds:F1} s");
return 0;
