namespace KXFrameWork.Tolvar;

/// <summary>Objects in objects, for calls that say the way: this.I.II.DoStr.</summary>
public sealed class TolvarLocalDemo
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TolvarTest");

    public TolvarDemoServiceInner I { get; } = new();

    public sealed class TolvarDemoServiceInner
    {
        public TolvarDemoServiceInnerInner II { get; } = new();
    }

    public sealed class TolvarDemoServiceInnerInner
    {
        public string? Memo { get; set; }
        [KXInject] public int InjectedInt { get; set; }

        [KXSMethod] public void DoVoid(int age, string name) => logger.Debug("{0}", DoStr(age, name));

        // Their answers all begin with the name of the first.

        [KXSMethod] public string DoStr(int age, string name) => Describe($"{age}, {name}");
        [KXSMethod] public string DoStrMany(int age, string name, ComplexSampleDTO s, bool b) => Describe($"{age}, {name}, [{s.ToStringG()}], {b}");

        private string Describe(string args) => $"TolvarDemoServiceInnerInner.DoVoid({args}) Memo={Memo} InjectedInt={InjectedInt}";
    }
}
