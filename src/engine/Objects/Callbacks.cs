using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The callbacks that a component class really has, so that the frame calls nobody in vain.</summary>
[Flags]
internal enum Callbacks
{
    None = 0,
    Update = 1,
    LateUpdate = 2,
    FixedStep = 4,
    Focus = 8,
    Pause = 16,
    Quit = 32,
    DrawImmediate = 64,
    EachFrame = Update | LateUpdate | FixedStep | DrawImmediate,
}

internal static class CallbackTable
{
    private static readonly (string Method, Callbacks Callback)[] names =
    [
        (nameof(Component.OnUpdate), Callbacks.Update),
        (nameof(Component.OnLateUpdate), Callbacks.LateUpdate),
        (nameof(Component.OnFixedStep), Callbacks.FixedStep),
        (nameof(Component.OnAppFocus), Callbacks.Focus),
        (nameof(Component.OnAppPause), Callbacks.Pause),
        (nameof(Component.OnAppQuit), Callbacks.Quit),
        (nameof(Component.OnDrawImmediate), Callbacks.DrawImmediate),
    ];

    private static readonly ConcurrentDictionary<Type, Callbacks> known = [];

    public static Callbacks Of(Type component) => known.GetOrAdd(component, static type =>
    {
        var found = Callbacks.None;
        foreach (var (method, callback) in names)
        {
            var declared = type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!;
            if (declared.DeclaringType != typeof(Component))
                found |= callback;
        }
        return found;
    });
}
