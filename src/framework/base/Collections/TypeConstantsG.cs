/*
 * Holds ready-made values so that callers needn't allocate a new one for each empty result or
 * constant task. The fields are made once when the class is initialised, while the span and memory
 * properties make a small view on each call. The generic class does the same for types that have
 * no field of their own in the first one.
 */
using System.Reflection;

namespace MLib;

/// <summary>Shared empty results and finished tasks. They are one object each for the whole process: only read them.</summary>
public static class TypeConstantsG
{
    /// <summary>
    /// Already completed, so awaiting it goes on without a wait, and it may be awaited any number
    /// of times.
    /// </summary>
    public static readonly Task<int> ZeroTask = InTask(0);
    public static readonly Task<bool> TrueTask = InTask(true);
    public static readonly Task<bool> FalseTask = InTask(false);
    public static readonly Task<object?> EmptyTask = InTask<object?>(null);
    /// <summary>
    /// Equal only to itself, as object compares by reference.
    /// </summary>
    public static readonly object EmptyObject = new();

    public const char NonWidthWhiteSpace = '\u200B';
    /// <summary>
    /// EmptyStringSpan is a view of this very array, so a write to it would show there.
    /// </summary>
    public static readonly char[] NonWidthWhiteSpaceChars = [NonWidthWhiteSpace];

    public static readonly string[] EmptyStringArray = [];
    public static readonly long[] EmptyLongArray = [];
    public static readonly int[] EmptyIntArray = [];
    public static readonly char[] EmptyCharArray = [];
    public static readonly bool[] EmptyBoolArray = [];
    public static readonly byte[] EmptyByteArray = [];
    public static readonly object[] EmptyObjectArray = [];
    public static readonly Type[] EmptyTypeArray = [];
    public static readonly FieldInfo[] EmptyFieldInfoArray = [];
    public static readonly PropertyInfo[] EmptyPropertyInfoArray = [];
    public static readonly byte[][] EmptyByteArrayArray = [];

    /// <summary>
    /// Still an ordinary dictionary that accepts entries: one added anywhere would turn up for all
    /// users of the field.
    /// </summary>
    public static readonly Dictionary<string, string> EmptyStringDictionary = [];
    public static readonly Dictionary<string, object> EmptyObjectDictionary = [];

    public static readonly List<string> EmptyStringList = [];
    public static readonly List<long> EmptyLongList = [];
    public static readonly List<int> EmptyIntList = [];
    public static readonly List<char> EmptyCharList = [];
    public static readonly List<bool> EmptyBoolList = [];
    public static readonly List<byte> EmptyByteList = [];
    public static readonly List<object> EmptyObjectList = [];
    public static readonly List<Type> EmptyTypeList = [];
    public static readonly List<FieldInfo> EmptyFieldInfoList = [];
    public static readonly List<PropertyInfo> EmptyPropertyInfoList = [];

    /// <summary>
    /// Has length 0 and refers to no memory, whereas EmptyStringSpan has length 1.
    /// </summary>
    public static ReadOnlySpan<char> NullStringSpan => default;

    /// <summary>Not empty: it holds the zero-width space.</summary>
    public static ReadOnlySpan<char> EmptyStringSpan => NonWidthWhiteSpaceChars;

    public static ReadOnlyMemory<char> NullStringMemory => default;
    public static ReadOnlyMemory<char> EmptyStringMemory => "".AsMemory();

    public static Task<T> InTask<T>(T result) => Task.FromResult(result);
}

/// <summary>As <see cref="TypeConstantsG"/>, for any element type.</summary>
public static class TypeConstantsG<T>
{
    /// <summary>
    /// The runtime keeps separate static fields for each T, so lists of different element types
    /// never mix.
    /// </summary>
    public static readonly T[] EmptyArray = [];
    public static readonly List<T> EmptyList = [];
    public static readonly HashSet<T> EmptyHashSet = [];
}
