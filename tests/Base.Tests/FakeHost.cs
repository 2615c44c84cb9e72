/*
 * Plays the engine that the library runs on, so that tests can set its properties and read its
 * log. A test calls the static Use with option names; this creates the project folder, writes the
 * options and passes the host to PlatformImpl. The library then logs through the interface
 * methods, and the test searches Lines.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Reflection;

namespace Base.Tests;

/// <summary>An engine that remembers what was written, with a project folder of its own or none.</summary>
internal sealed class FakeHost : IPlatformHost, IMLibBasicSupport, IMLibSupport
{
    /// <summary>
    /// A concurrent queue keeps the order and allows logging from several threads.
    /// </summary>
    public ConcurrentQueue<string> Lines { get; } = [];

    /// <summary>
    /// Can be set only on creation; a test that needs it builds the host itself and calls the
    /// instance method Use.
    /// </summary>
    public PlatformKind? TargetPlatform { get; init; }
    public bool IsEditor { get; init; }
    public IMLibBasicSupport BasicSupport => this;
    public IMLibSupport Support => this;
    public DeviceInfo Device { get; } = new();
    public void ConsoleOut(string msg) => Lines.Enqueue("out " + msg);

    public int FrameCount { get; set; } = -1;
    /// <summary>
    /// The log methods keep the level and the raw format; args are not filled in, so tests can only
    /// search for text that is part of the format.
    /// </summary>
    public void Gray(string format, params object?[] args) => Lines.Enqueue("gray " + format);
    public void Info(string format, params object?[] args) => Lines.Enqueue("info " + format);
    public void Error(string format, params object?[] args) => Lines.Enqueue("error " + format);
    public void Warn(string format, params object?[] args) => Lines.Enqueue("warn " + format);
    public void Success(string format, params object?[] args) => Lines.Enqueue("success " + format);
    public void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds) { }

    public Assembly? MainAssembly { get; set; }
    public string? DeviceIdLong { get; set; }
    public string? DeviceSimpleInfo => null;
    public string? ProjectRoot { get; set; }
    public string? TempRoot => null;
    public string GetSysUser() => "tester";

    /// <summary>Makes it the host, without the banner, and gives it an empty project folder that holds these options.</summary>
    public static FakeHost Use(params string[] options)
    {
        // The temp folder gets a unique name, so hosts don't see each other's options.
        var host = new FakeHost { ProjectRoot = Directory.CreateTempSubdirectory("base-tests").FullName };
        var folder = Directory.CreateDirectory(Path.Combine(host.ProjectRoot, "_KXRuntimeOptions")).FullName;
        // An option is on when a file of that name exists; the files are written before the host
        // becomes active.
        foreach (var option in options)
            File.WriteAllText(Path.Combine(folder, option), "");
        host.Use();
        return host;
    }

    public void Use()
    {
        PlatformImpl.UseHost(this);
        KXBasicConfig.NoLogo = true;
    }
}
