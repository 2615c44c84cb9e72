/*
 * Sends one sample object through KXJsonFacade.CloneByJson and checks the copy member by member.
 * Do decides whether the test applies and runs DoInner under a timer; Assert turns a wrong member
 * into an AssertException that carries its label. A failure leaves Do at once, so later checks and
 * rounds don't run.
 */
using System.Text;

namespace KXFrameWork.KXJsonTest;

/// <summary>Objects keep what is hard to keep in JSON: emojis, escapes, and the difference between nothing and empty.</summary>
public static partial class KXJsonSelfTest
{
    private const string Failure = "KXJson自测失败", Symbols = "a🔥b关c▲▼", Escapes = "\r\n\\我";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Json");

    /// <summary>Twice: the second time everything is known.</summary>
    public static void Do()
    {
        logger.Info("{0}", KXJsonFacade.Info);
        // With SSJson in first place nothing is tested, and the caller sees a normal return.
        if (KXJsonFacadeConfig.UseSSFirst && KXJsonFacade.HasSSJson)
        {
            logger.Info("当前使用了SSJson作为第一优先级的Json解析，无法进行自测");
            return;
        }
        for (var i = 0; i < 2; i++)
        {
            using var watch = ExeTimerS.Get();
            DoInner();
            logger.Info("KXJson自测结束#{0}，耗时 {1} ✓✓✓", i, watch);
        }
    }

    private static void DoInner()
    {
        string?[] texts = [Symbols, Escapes, null];
        // Members left out here, such as Money, NullData and NullSub, must come back as null,
        // while the empty list and the empty array must come back empty.
        var copy = KXJsonFacade.CloneByJson(new ComplexPojo
        {
            Id = 100, Name = "Merrow🔥", Age = 18, EmptyStringList = [], Data = Encoding.UTF8.GetBytes("xxxxx"), EmptyData = [], Sub1 = new(),
            Sub2 = new() { Homes = [.. texts], CustomProps = new() { ["key1"] = "value1", ["key2"] = null }, Friends = texts },
        })!;
        Assert(copy is { Id: 100, Name: "Merrow🔥", Age: 18, Money: null }, "Id");
        Assert(copy is { EmptyStringList: { Count: 0 }, NullStringList: null }, "EmptyStringList");
        // AsSpan on a null array gives an empty span, so a lost Data fails the comparison instead
        // of throwing a NullReferenceException.
        Assert(copy is { NullData: null, EmptyData: { Length: 0 } } && copy.Data.AsSpan().SequenceEqual("xxxxx"u8), "Data");
        Assert(copy is { Sub1: { Homes: null, CustomProps: null, Friends: null }, NullSub: null }, "Sub1");
        Assert(copy.Sub2?.Homes?.SequenceEqual(texts) ?? false, "Sub2.Homes");
        Assert(copy.Sub2.Friends?.SequenceEqual(texts) ?? false, "Sub2.Friends");
        // The count of 2 fails if the entry with the null value was dropped on the way.
        Assert(copy.Sub2.CustomProps is { Count: 2 } props && props["key1"] == "value1" && props["key2"] is null, "Sub2.CustomProps");
    }

    /// <summary>
    /// The attribute tells the compiler that code after a false never runs; DoInner relies on this
    /// when it reads copy.Sub2 without a null check. The method must therefore keep throwing on
    /// false.
    /// </summary>
    private static void Assert([System.Diagnostics.CodeAnalysis.DoesNotReturnIf(false)] bool right, string label)
    {
        if (!right)
            throw new AssertException(Failure + " [" + label + "]");
    }

    public sealed class ComplexPojo
    {
        public int Id;
        public string? Name;
        public string? Addr;
        public int? Age;
        public int? Money;
        public List<string>? EmptyStringList { get; set; }
        public List<string>? NullStringList { get; set; }
        public byte[]? Data { get; set; }
        public byte[]? NullData { get; set; }
        public byte[]? EmptyData { get; set; }
        public SubPojo? Sub1 { get; set; }
        public SubPojo? Sub2 { get; set; }
        public SubPojo? NullSub { get; set; }
    }

    public sealed class SubPojo
    {
        public List<string?>? Homes { get; set; }
        public Dictionary<string, string?>? CustomProps { get; set; }
        public string?[]? Friends { get; set; }
    }
}
