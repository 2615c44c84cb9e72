namespace RV58.Server.Shared.RpgSystem;

/// <summary>Cards that belong to a chapter alone.</summary>
public sealed class RpgCardBag : SaveablePojo
{
    public SList<RpgCardInstance> Cards { get => GetList<RpgCardInstance>(nameof(Cards)); set => SaveList(nameof(Cards), value); }

    /// <param name="level">0 when it isn't there any more.</param>
    public void Carry(string key, int level)
    {
        Cards.RemoveAll(card => card.Key == key);
        if (level <= 0)
            return;
        var card = Domain.Create<RpgCardInstance>();
        (card.Key, card.Level) = (key, level);
        Cards.Add(card);
    }
}
