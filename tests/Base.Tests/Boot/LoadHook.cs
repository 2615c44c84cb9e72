using Base.Tests.Boot;

[assembly: KXHasEntryPoint(typeof(LoadHook))]

namespace Base.Tests.Boot;

/// <summary>What console programs run when they load this assembly; a test says what that is.</summary>
public sealed class LoadHook : IRunWhenAsmLoaded
{
    public static Action? Work { get; set; }
    public void OnAsmLoaded() => Work?.Invoke();
}
