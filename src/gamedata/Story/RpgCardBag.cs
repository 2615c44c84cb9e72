namespace RV58.Server.Shared.RpgSystem;

/// <summary>Cards that belong to a chapter alone.</summary>
public sealed class RpgCardBag : SaveablePojo
{
    public SList<RpgCardInstance> Cards { get => GetList<RpgCardInstance>(nameof(Cards)); set => SaveList(nameof(Cards), value); }
}
