using System.Globalization;
using System.Reflection;

namespace Accessors;

/// <summary>
/// Chooses the types of a class of accessors. A line of the file is the name of a namespace, whose marked types the class
/// gets in this order, or one of these:
/// <code>
/// arguments NAME            the class that knows types, members and the rest; without it those of messages
/// boxes from 1 without 9    numbers of the structs' pools, in place of 0 and up
/// also TYPE                 a type that isn't marked or whose namespace isn't listed
/// ignore NAME               a namespace or type that gets no accessors
/// without TYPE.MEMBER       a member that gets none
/// </code>
/// </summary>
internal sealed class Settings
{
    public string Arguments { get; private set; } = typeof(PBSerHelperArgs).FullName!;
    public IEnumerable<int> BoxNumbers { get; private set; } = Enumerable.Range(0, int.MaxValue);
    public List<string> Namespaces { get; } = [];
    public List<string> Also { get; } = [];
    public HashSet<string> Ignored { get; } = [];
    public HashSet<string> Without { get; } = [];

    public static Settings Read(string file)
    {
        var settings = new Settings();
        foreach (var line in File.ReadLines(file))
            settings.Add(line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
        return settings;
    }

    private void Add(string[] words)
    {
        switch (words)
        {
            case []:
                break;
            case [var name]:
                Namespaces.Add(name);
                break;
            case ["arguments", var name]:
                Arguments = name;
                break;
            case ["also", var name]:
                Also.Add(name);
                break;
            case ["ignore", var name]:
                Ignored.Add(name);
                break;
            case ["without", var name]:
                Without.Add(name);
                break;
            case ["boxes", "from", var first, .. var rest] when rest is [] or ["without", ..]:
                var skipped = rest.Skip(1).Select(Number).ToHashSet();
                BoxNumbers = Enumerable.Range(Number(first), int.MaxValue - Number(first)).Where(one => !skipped.Contains(one));
                break;
            default:
                throw new FormatException("unknown setting: " + string.Join(' ', words));
        }
    }

    private static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);
}

/// <summary>The arguments of a class, as far as the settings leave them.</summary>
internal sealed class ChosenArgs(ISerHelperArgs all, Settings settings) : ISerHelperArgs
{
    public bool GenManulSealType => all.GenManulSealType;
    public string ClassTitle => all.ClassTitle;
    public bool GenWarmUp => all.GenWarmUp;
    public string? ExtraWarmupObjectsInterface => all.ExtraWarmupObjectsInterface;

    public HashSet<Type> GetAllBoostTypes(Assembly assembly, Predicate<Type>? predict) => all.GetAllBoostTypes(assembly, one =>
        !settings.Ignored.Contains(one.Namespace ?? "") && !settings.Ignored.Contains(one.FullName!) && (predict?.Invoke(one) ?? true));

    public List<MemberInfo> GetAllBoostMembers(Type type) =>
        [.. all.GetAllBoostMembers(type).Where(one => !settings.Without.Contains(type.FullName + "." + one.Name))];
}
