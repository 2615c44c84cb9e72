/*
 * Sends objects through the shared YAML tool and back, as strings, through readers and writers,
 * and from many threads at once.
 */
using MLib.Files;

namespace Adapters.Tests;

public sealed class YamlTests
{
    public sealed class Call
    {
        public string? Name { get; set; }
        public Dictionary<string, string>? Args { get; set; }
        public int[]? Ids { get; set; }
    }

    private static readonly IYamlTool yaml = YamlToolImpl.Instance;

    [Fact]
    public void Objects_come_back_whole()
    {
        // "01" and "null" look like a number and a null, so they must be written in a way that
        // brings them back as strings. The second call has only nulls.
        Call[] calls = [new() { Name = "第一\n行: \"#\"", Args = new() { ["a"] = "01", ["b"] = "null" }, Ids = [1, 2] }, new()];
        Assert.Equivalent(calls, yaml.FromYaml(yaml.ToYaml(calls), typeof(Call[])), strict: true);
        var text = new StringWriter();
        yaml.Serialize(text, calls);
        Assert.Equivalent(calls, yaml.DeSerialize(new StringReader(text.ToString()), typeof(Call[])), strict: true);
    }

    [Fact]
    public void What_a_type_lacks_is_skipped()
    {
        // The header has directives, a tag and an anchor, which Fix prepares for the reader. Call
        // has no member More.
        const string asset = "%YAML 1.1\n%TAG !u! tag:engine,2011:\n--- !u!114 &1\nName: a\nMore: {x: 1}\n";
        Assert.Equal("a", ((Call)yaml.FromYaml(MetaFileUtils.Fix(asset), typeof(Call))!).Name);
        Assert.Null(yaml.FromYaml("", typeof(Call)));
        Assert.ThrowsAny<Exception>(() => yaml.FromYaml("Name: [", typeof(Call)));
    }

    [Fact]
    public void Any_thread_may_use_it() => Parallel.For(0, 2000, i =>
    {
        // Each round has its own values, so state shared between threads would show as a wrong
        // copy.
        var call = new Call { Name = "" + i, Ids = [i] };
        Assert.Equivalent(call, yaml.FromYaml(yaml.ToYaml(call), typeof(Call)), strict: true);
    });
}
