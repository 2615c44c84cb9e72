/*
 * Offers the same kind of objects by field, property, collection, query, delegate, return value,
 * callback and exception, so that each way into a script can be tried. Return, CallBack and Ask
 * take an index into Doors, whose length bounds the tries.
 */
using System.Diagnostics;
using System.Reflection;

namespace K7.GameMap.Tests;

/// <summary>A careless part of the game: it hands scripts what leads to files, processes and threads, or what the player types, in every way there is.</summary>
public sealed class Machine
{
    /// <summary>
    /// Typed as object, so a declared type tells nothing and the value itself has to be looked at.
    /// </summary>
    public static readonly object[] Doors =
    [
        typeof(File), typeof(File).GetMethod(nameof(File.Delete))!, typeof(File).Assembly, typeof(File).Module, Process.GetCurrentProcess(),
        Thread.CurrentThread, new FileInfo("x"), Stream.Null, Console.Out, AppDomain.CurrentDomain, Task.CompletedTask, (Action<string>)File.Delete, new Lazy<Type>(typeof(File)),
        new Engine.TextField(),
    ];

    public object Field = typeof(File);

    public object Property => typeof(File);
    public Type[] Array => [typeof(File)];
    public List<object> List => [.. Doors];
    public Dictionary<Type, Type> Dictionary => new() { [typeof(File)] = typeof(File) };
    public IEnumerable<object> Query => Doors.Where(door => door is not null);
    public Action<string> Delegate => File.Delete;

    public static Machine Make() => new();
    public static object Return(int door) => Doors[door];
    public static void CallBack(int door, Action<object> callback) => callback(Doors[door]);
    public static bool Ask(int door, Func<object, MethodInfo?, bool> callback) => callback(Doors[door], typeof(File).GetMethod(nameof(File.Delete)));
    /// <summary>
    /// The exception carries the name System.IO.File as text in Source, not the type itself.
    /// </summary>
    public static object Fail() => throw new InvalidOperationException("断") { Source = typeof(File).FullName };
    public bool Use(Type type) => type is not null;
}
