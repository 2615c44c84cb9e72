using SelfTests.Runner;

// selftests NAME...: runs self-tests and prints what they say. Ends with 1 when one fails.
// selftests serve [PORT]: answers what the demos of other programs call, and makes rooms of the shooter, for this machine alone.
Setup.Begin();
if (args is ["serve", .. var rest])
{
    await using var server = DemoPlatform.Start(rest is [var port] ? int.Parse(port, System.Globalization.CultureInfo.InvariantCulture) : 10042);
    Console.WriteLine($"{server.Url}: press Enter to end");
    Console.ReadLine();
    return 0;
}
var unknown = args.Where(static name => !Entries.All.ContainsKey(name)).ToList();
if (args.Length == 0 || unknown.Count > 0)
{
    Console.WriteLine($"{string.Join("", unknown.Select(static name => $"There is no {name}. "))}There are: serve {string.Join(' ', Entries.All.Keys)}");
    return 2;
}
var failed = 0;
foreach (var name in args)
    if (await Entries.Run(name) is { } problem)
    {
        Console.WriteLine($"✗ {name}: {problem}");
        failed = 1;
    }
    else
        Console.WriteLine($"✓ {name}");
return failed;
