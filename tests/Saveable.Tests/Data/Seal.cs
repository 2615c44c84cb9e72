using System.Runtime.CompilerServices;

namespace KXFrameWork.SPojo.Tests;

/// <summary>A struct that only the program knows how to store. Its converter fails in a way of its own.</summary>
public readonly record struct Seal(int Number)
{
    [ModuleInitializer]
    internal static void Register() => SPojoConfig.RegisterUserType(typeof(Seal), new Converter());

    private sealed class Converter : IUserTypeConverter
    {
        public object Load(ReadOnlySpan<char> str) => str is "broken" ? throw new Exception("no seal") : new Seal(int.Parse(str));
        public string SaveSimple(object obj) => $"{((Seal)obj).Number}";
    }
}
