/*
 * Runs self-tests by name, or a demo server until Enter is pressed, after Setup.Begin has bound
 * the services. Ends with 0 on success, 1 when a test fails or the server meets an IOException,
 * and 2 after printing the usage.
 */
using SelfTests.Runner;

Setup.Begin();
// Without a port, 10042 is parsed; a word that is no number from 0 to 65535 leads on to the name
// check.
if (args is ["serve"] or ["serve", _] && ushort.TryParse(args.ElementAtOrDefault(1) ?? "10042", out var port))
{
    try
    {
        await using var server = DemoPlatform.Start(port);
        Console.WriteLine($"{server.Url}: press Enter to end");
        Console.ReadLine();
        return 0;
    }
    catch (IOException e)
    {
        Console.WriteLine(e.Message);
        return 1;
    }
}
var unknown = args.Where(static name => !Entries.All.ContainsKey(name)).ToList();
if (args.Length == 0 || unknown.Count > 0)
{
    if (unknown.Count > 0)
        Console.WriteLine($"{string.Join(' ', unknown)}: unknown");
    Console.WriteLine($"""
        usage: SelfTestRunner NAME...        runs self-tests and prints what they say; ends with 1 when one fails
               SelfTestRunner serve [PORT]   answers what the demos of other programs call, and makes rooms of the shooter, for this machine alone

        There are: {string.Join(' ', Entries.All.Keys)}
        """);
    return 2;
}
var failed = 0;
// Run gives null for a pass; a problem is noted and the next test still runs.
foreach (var name in args)
    if (await Entries.Run(name) is { } problem)
    {
        Console.WriteLine($"✗ {name}: {problem}");
        failed = 1;
    }
    else
        Console.WriteLine($"✓ {name}");
return failed;
