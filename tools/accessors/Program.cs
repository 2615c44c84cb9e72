/*
 * Generates the source of an accessor class from a settings file and a list of library paths. The
 * settings name the class of arguments, which finds the marked types in the loaded assemblies;
 * code is generated only if they pass the checks. The exit code is 0 for success, 1 for failed
 * checks or an exception, and 2 for a wrong call.
 */
using Accessors;

if (args is not [var settingsFile, var output, var references] || !File.Exists(settingsFile) || !File.Exists(references))
{
    Console.Error.WriteLine("usage: AccessorWriter SETTINGS OUTPUT REFERENCES");
    Console.Error.WriteLine("Writes a class of accessors to OUTPUT, for the types of the libraries that the file REFERENCES lists, a path a line.");
    return 2;
}
try
{
    var settings = Settings.Read(settingsFile);
    var assemblies = new MessageAssemblies(File.ReadLines(references));
    var chosen = new ChosenArgs(assemblies.Make<ISerHelperArgs>(settings.Arguments), settings);
    // Rows name the types of their members, too, and so texts and numbers.
    var marked = assemblies.All.SelectMany(one => chosen.GetAllBoostTypes(one, null)).Where(one => assemblies.All.Contains(one.Assembly)).ToHashSet();
    // An unknown name throws here and ends in the catch below.
    var further = settings.Also.ConvertAll(assemblies.Find);

    var errors = 0;
    // Types named by "also" are exempt from both checks. The loop goes on after a mistake, so one
    // run reports them all.
    foreach (var type in marked.Except(further))
        if (!settings.Namespaces.Contains(type.Namespace ?? ""))
            Report("ACC001", $"{type} is marked for the serializer, but its namespace is neither listed nor ignored");
        else if (!type.IsFullyPublic())
            Report("ACC002", $"{type} isn't public, so it can't have accessors: ignore it or make it public");
    if (errors > 0)
        return 1;

    // The namespaces of the settings come first, in their order; those of the "also" types follow
    // unless listed already.
    var helper = new SerHelper(chosen)
    {
        Namespaces = [.. settings.Namespaces.Concat(further.Select(static one => one.Namespace ?? "")).Distinct()],
        BoxNumbers = settings.BoxNumbers,
    };
    var source = helper.GenBoostCode(marked.Concat(further));
    // Left alone, the file makes nobody compile again.
    if (!File.Exists(output) || File.ReadAllText(output) != source)
        File.WriteAllText(output, source);
    return 0;

    void Report(string code, string text)
    {
        errors++;
        // MSBuild recognizes lines of this form as errors.
        Console.Error.WriteLine($"{settingsFile} : error {code}: {text}");
    }
}
catch (Exception e)
{
    Console.Error.WriteLine($"{settingsFile} : error ACC000: {e}");
    return 1;
}
