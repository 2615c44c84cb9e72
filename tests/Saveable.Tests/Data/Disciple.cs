namespace KXFrameWork.SPojo.Tests;

public class Disciple(SPojoDomain domain) : SaveablePojo(domain), ISaveAsFamily
{
    private AttrCache<int> strength;

    public string? Name { get => Get(nameof(Name), null); set => Save(nameof(Name), value); }
    public int Strength { get => GetEx(nameof(Strength), ref strength); set => SetEx(nameof(Strength), value, ref strength); }
    [SPojoNeedFullControlToWrite] public int Merit { get => Get<int>(nameof(Merit)); set => Save(nameof(Merit), value); }
    public Disciple? Teacher { get => GetPojo<Disciple>(nameof(Teacher)); set => SavePojo(nameof(Teacher), value); }
    public SList<Disciple> Friends => GetList<Disciple>(nameof(Friends));

    [SPojoIgnore] public int Binds { get; private set; }

    public override void InitBind() => Binds++;
    protected override void ClearCache() => strength = default;
}
