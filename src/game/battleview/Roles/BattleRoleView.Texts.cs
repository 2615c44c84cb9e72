/*
 * Turns damage, healing, shields and states into coloured text that flies up over a role, with the
 * sounds, blinks and effects that go along. The public methods choose size, colour, place and
 * style, and Fly wraps the text in tags and hands it to the battle view's text manager. Damage and
 * gains are measured against the role's greatest life, so small ones get a weaker answer or none
 * beyond text and sound. Without a battle view no text appears.
 */
namespace K7.BattleGUI;

// Numbers and words that fly up over a role.
public sealed partial class BattleRoleView
{
    internal const string CriticalColor = "F6ED19";
    private const int StateTextPlaces = 4;

    /// <summary>The share of his life that makes him flinch, or glow.</summary>
    private const float Noticed = 0.02f;

    private static readonly Color slight = new(0.3f, 0.3f, 0.3f);

    /// <summary>
    /// Runs from 0 to 3 and round again, so successive state texts start at heights 2, 2.3, 2.6 and
    /// 2.9, then 2.
    /// </summary>
    private int _textIndex;

    /// <summary>The left team has its bench on the left.</summary>
    private int Side => RoleInfo is { Tid: 0 } ? -1 : 1;

    public void ShowDamage(int damage, bool showHitReaction, string? color)
    {
        if (damage < 0)
            return;
        var size = damage switch { > 1500 => 36, > 1000 => 33.6f, > 500 => 31.2f, > 200 => 28.8f, _ => 24 };
        // The colour itself marks a critical hit, so the caller must pass exactly this string, in
        // capitals and without "#".
        var isCritical = color == CriticalColor;
        Fly($"-{damage}{(isCritical ? "!" : "")}", size, color, "FFF7E6", Between(-0.3f, 0.3f), 1.2f, isCritical ? "critical" : "text");
        // Comes before the check below: a critical hit shakes the camera even without a hit
        // reaction.
        if (isCritical)
            Camera.Main?.Get<FieldLens>()?.Shake();
        if (!showHitReaction)
            return;
        // Poison and the like only hurt.
        var isSlight = damage < (RoleInfo?.MaxHp ?? 0) * Noticed;
        // With 1000 life, 19 damage only blinks grey, while 21 blinks white and goes on to the
        // flinch.
        m_K7Character.Alive()?.BlinkColor(isSlight ? slight : Color.White, 0.15f, BlinkColorMode.ColorAdd);
        if (isSlight)
            return;
        m_HitReactionModule.Alive()?.Hit(Transform);
        // Whoever walks or strikes goes on.
        if (m_Animator.Alive()?.State == "idle")
            m_Animator.SetTrigger("IsHit");
    }

    public void ShowHeal(int heal, string? color)
    {
        Fly($"+{Math.Max(0, heal)}", GainSize(heal), color, "84D1A1", Side * Between(0, 1), 1.5f, "text");
        this.PlaySound(m_HealSound);
        Glow("healed", heal);
    }

    public void ShowShield(int shield, string? color)
    {
        Fly(shield < 1 ? "" : $"+{shield}护盾", GainSize(shield), color, "90CCDF", Side * Between(0, 1), 1.5f, "text");
        if (shield > 0)
            this.PlaySound(m_ShieldSound);
        Glow("shielded", shield);
    }

    /// <param name="styleType">"SuperLarge", or anything else.</param>
    public void ShowStateText(string infoText, string? color, string styleType)
    {
        Fly(infoText, styleType == "SuperLarge" ? 48 : 24, color, "FFCB4F", 0, 2 + 0.3f * _textIndex, "state_text");
        _textIndex = (_textIndex + 1) % StateTextPlaces;
    }

    /// <summary>What is given drop by drop is only told in numbers.</summary>
    private void Glow(string effect, int gain)
    {
        if (gain >= (RoleInfo?.MaxHp ?? 0) * Noticed)
            BattleView.I?.PlayEffect($"BattleEffects/{effect}.prefab", 0.8f, Transform.Position, Quaternion.Identity).CatchAndLog();
    }

    private static float Between(float low, float high) => low + (high - low) * Random.Shared.NextSingle();

    /// <summary>
    /// Whole-number division drops fractions: 850 gives 49 + 1050 / 300 = 52. The steps meet at
    /// their borders, as 700 gives 49.
    /// </summary>
    private static float GainSize(int value) => value switch
    {
        > 1000 => 56,
        > 700 => 49 + (value - 700) * 7 / 300,
        > 400 => 42 + (value - 400) * 7 / 300,
        > 200 => 35 + (value - 200) * 7 / 200,
        > 100 => 28 + (value - 100) * 7 / 100,
        _ => 28,
    };

    private void Fly(string text, float size, string? color, string usualColor, float aside, float height, string style)
    {
        var tint = string.IsNullOrEmpty(color) ? usualColor : color;
        // Invariant, because a size like 33.6 must keep its point inside the tag in every culture.
        var marked = text.Length == 0 ? "" : FormattableString.Invariant($"<color=#{tint}><size={size}>{text}</size></color>");
        BattleView.I?.m_TextDamageManager.Add(marked, Transform.Position + new Vector3(aside, height, 0), style, Side);
    }
}
