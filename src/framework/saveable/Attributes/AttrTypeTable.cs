using System.Collections.Frozen;

namespace KXFrameWork.SPojo;

/// <summary>The attributes of a class. Its objects keep their values by the index, in which 0 is the id.</summary>
public sealed class AttrTypeTable
{
    private readonly AttrTypeEx[] types;
    private readonly FrozenDictionary<string, AttrTypeEx> byName;

    internal AttrTypeTable(Type owner, List<AttrTypeEx> types, AttrTypeEx? free, bool needFullControlToWrite)
    {
        (Owner, this.types, Free, NeedFullControlToWrite) = (owner, [.. types], free, needFullControlToWrite);
        Lives = LifeCount.Of(owner);
        if (types.CountBy(static one => one.AttrName).FirstOrDefault(static one => one.Value > 1).Key is { } twice)
            throw new Exception("上层程序编写错误：抱歉，目前SPOJO底层不支持有两个相同名字的属性。{0}.{1}".f(owner, twice));
        byName = types.ToFrozenDictionary(static one => one.AttrName, StringComparer.Ordinal);
    }

    public Type Owner { get; }
    public int Count => types.Length;
    public ReadOnlySpan<AttrTypeEx> Types => types;
    public AttrTypeEx this[int index] => types[index];
    public AttrTypeEx? this[string name] => byName.GetValueOrDefault(name);

    /// <summary>What all values of a dictionary are.</summary>
    public AttrTypeEx? Free { get; }

    /// <summary>Whether free attributes can be written by their owner alone; the others say it themselves.</summary>
    public bool NeedFullControlToWrite { get; }

    public LifeCount Lives { get; }
}
