/*
 * Makes up rows of cards, skills and battle roles as input for benchmarks. Create draws every
 * random value from one generator with a fixed seed, through local functions that share it, so
 * each run gets the same rows as long as the order of the draws stays the same. RowsJson lets the
 * rows be written and read as JSON without reflection.
 */
using System.Text.Json.Serialization;

namespace ConfigTables.Bench;

/// <summary>20,000 rows of the kinds that a game has most of.</summary>
public sealed class GameRows
{
    /// <summary>
    /// The sum over all three lists: 4,000 steps add five rows each, which makes 8,000 cards, 8,000
    /// skills and 4,000 roles.
    /// </summary>
    private const int Count = 20_000;

    public List<Gamecard> Cards { get; set; } = [];
    public List<Skill> Skills { get; set; } = [];
    public List<BattleRoleBean> Roles { get; set; } = [];

    /// <summary>
    /// Copies all rows into a new list at each call, cards first and roles last, so keep the result
    /// rather than ask again.
    /// </summary>
    public List<BaseBean> All => [.. Cards, .. Skills, .. Roles];

    public static GameRows Create()
    {
        var random = new Random(1);
        var rows = new GameRows();
        for (var i = 0; i < Count / 5; i++)
        {
            // Keys are unique within a list but meet across lists: hero_7 is a card and a role,
            // skill_7 a card and a skill, art_7 only a skill.
            rows.Cards.Add(NewCard("hero_" + i));
            rows.Cards.Add(NewCard("skill_" + i));
            rows.Skills.Add(NewSkill("skill_" + i));
            rows.Skills.Add(NewSkill("art_" + i));
            rows.Roles.Add(new()
            {
                Key = "hero_" + i, DefaultLevel = random.Next(1, 60), MaxHp = Pick("A", "B", "C"), Dps = Pick("A", "B", "C"),
                AtkDur = Number(3), AtkBlock = Number(1), AtkCombo = Pick("1", "2", "3"), AtkRange = Number(9), MoveSpeed = Number(5),
                DartCD = Number(4), DartCount = "1", DartSpeed = Number(20), DartRange = Number(9), SpyRange = Number(12),
                ColliderRadius = Number(1), Weight = Number(90), SoulStrength = "A", SubCost = Pick("1", "2", "3"),
                DefineVars = [new() { Key = "持续时间", Val = Number(9) }, new() { Key = "伤害倍率", Val = Number(4) }],
            });
        }
        return rows;

        // Needs at least one text: with none, Next(0) gives 0 and the index is out of range.
        string Pick(params ReadOnlySpan<string> texts) => texts[random.Next(texts.Length)];
        // One or two decimals, with a point in any culture: a draw of 0.5 with most = 3 gives
        // "1.5", and 0.999 gives "3.0", so rounding can reach most.
        string Number(int most) => (random.NextDouble() * most).ToString("0.0#", System.Globalization.CultureInfo.InvariantCulture);

        // The upper bound of Next is excluded, so type is 1 or 2. Initializers run in the order
        // written; moving one that draws changes this row and all later ones.
        Gamecard NewCard(string key) => new()
        {
            key = key, showname = "卡牌" + random.Next(10_000), desc = $"登场时使{random.Next(9)}名队友回复{random.Next(500)}点气血。",
            type = random.Next(1, 3), quality = Pick("N", "R", "SR", "SSR"), painting = "painting_" + random.Next(1000),
            vfx = "vfx_" + random.Next(100), tags = Pick("疗伤", "伤敌,范围", "控制"),
        };

        Skill NewSkill(string key) => new()
        {
            key = key, showname = "招式" + random.Next(10_000), desc = $"对前方敌人造成{random.Next(500)}%攻击力的伤害，并使其眩晕{random.Next(9)}秒。",
            type = 1, painting = "painting_" + random.Next(1000), motion = "motion_" + random.Next(50), vfx = "vfx_" + random.Next(100),
            template = "template_" + random.Next(30), tags = Pick("伤敌", "鼓舞", "换位"), story = $"第{random.Next(900)}回，镖局的人在雾林里捡到的残谱。",
        };
    }
}

/// <summary>Only what is stored: neither members that follow from others nor zeros.</summary>
[JsonSourceGenerationOptions(
    IncludeFields = true, IgnoreReadOnlyProperties = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(GameRows))]
internal sealed partial class RowsJson : JsonSerializerContext;
