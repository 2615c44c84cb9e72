using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

// Objects as they come: texts, numbers, and dictionaries and sequences of them.
public sealed partial class FlexBuffer
{
    public Type AddDynamic(object? obj) => obj switch
    {
        null => AddNull(),
        string text => Add(text),
        bool yes => Add(yes),
        sbyte or short or int or long or byte or ushort or uint => Add(Convert.ToInt64(obj, CultureInfo.InvariantCulture)),
        ulong number => Add(number),
        double number => Add(number),
        IDictionary map => AddDynamicMap(map),
        IEnumerable sequence => AddDynamicVector(sequence),
        _ => throw new Exception($"Unexpected type of {obj}"),
    };

    public Type AddDynamicVector(IEnumerable sequence)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var start = StartVector();
        foreach (var one in sequence)
            AddDynamic(one);
        var typed = true;
        for (var i = start; i < stack.Count; i++)
            typed &= stack[i].ValueType.IsTypedVectorElement() && stack[i].ValueType == stack[start].ValueType;
        EndVector(start, typed, fix: false);
        return Type.Vector;
    }

    public Type AddDynamicMap(IDictionary map)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var sorted = new List<(byte[] Bytes, string Key)>(map.Count);
        foreach (var one in map.Keys)
        {
            var key = one as string ?? throw new Exception($"Key {one} is not a string.");
            sorted.Add((Encoding.UTF8.GetBytes(key), key));
        }
        sorted.Sort(static (a, b) => a.Bytes.AsSpan().SequenceCompareTo(b.Bytes));
        var start = StartVector();
        foreach (var (_, key) in sorted)
        {
            AddKey(key);
            AddDynamic(map[key]);
        }
        EndMap(start);
        return Type.Map;
    }
}
