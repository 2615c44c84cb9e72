using System.Globalization;

namespace RV58.Server.Shared.RpgSystem;

/// <summary>All that a player has seen of the story.</summary>
public sealed class RpgRoot : BaseRpgSaveablePojo<GameData, RpgStory>
{
    [SPojoIgnore] public RpgStory? CurrentStory => CurrentChild;
    [SPojoIgnore] public RpgChapter? CurrentChapter => CurrentStory?.CurrentChapter;
    [SPojoIgnore] public RpgScene? CurrentScene => CurrentChapter?.CurrentScene;

    /// <summary>Null when the player isn't in such a place.</summary>
    public RpgDomainParas? GetDomainParas(RpgDomain domain) => domain switch
    {
        RpgDomain.Scene => CurrentScene?.GetDomainParas(),
        RpgDomain.Chapter => CurrentChapter?.GetDomainParas(),
        RpgDomain.Story => CurrentStory?.GetDomainParas(),
        RpgDomain.Root => GetDomainParas(),
        RpgDomain.Event => throw new InvalidOperationException("Event暂不支持直接在此调用"),
        _ => null,
    };
}

public sealed class RpgStory : BaseRpgSaveablePojo<RpgRoot, RpgChapter>
{
    [SPojoIgnore] public RpgChapter? CurrentChapter => CurrentChild;
    [SPojoIgnore] public RpgScene? CurrentScene => CurrentChapter?.CurrentScene;
}

public sealed class RpgChapter : BaseRpgSaveablePojo<RpgStory, RpgScene>
{
    public RpgCardBag CardsBag { get => GetPojoAutoCreate<RpgCardBag>(nameof(CardsBag)); set => SavePojo(nameof(CardsBag), value); }

    [SPojoIgnore] public RpgScene? CurrentScene => CurrentChild;
    [SPojoIgnore] public RpgStory? CurrentStory => Parent;
}

public sealed class RpgScene : BaseRpgSaveablePojo<RpgChapter, RpgEvent>
{
    [SPojoIgnore] public RpgEvent? CurrentEvent => CurrentChild;
    [SPojoIgnore] public RpgChapter? CurrentChapter => Parent;
    [SPojoIgnore] public RpgStory? CurrentStory => Parent?.Parent;
}

public sealed class RpgEvent : BaseRpgDomainPojo;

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

public sealed class RpgCardInstance : SaveablePojo
{
    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public int Level { get => Get(nameof(Level), 0); set => Save(nameof(Level), value); }

    /// <summary>Levels that count for one option of a choice.</summary>
    public SaveableIntDictionary Levels { get => GetPojoAutoCreate<SaveableIntDictionary>(nameof(Levels)); set => SavePojo(nameof(Levels), value); }
    public float Hurt { get => Get(nameof(Hurt), 0f); set => Save(nameof(Hurt), value); }

    public int GetLevel(string optionKey) => Levels.ValueOr(optionKey, Level);
}

/// <summary>The levels of a story that have parameters.</summary>
public enum RpgDomain
{
    Event = 0,
    Scene = 1,
    Chapter = 2,
    Story = 3,
    Root = 4,
}

/// <summary>The parameters of a level as numbers, texts and answers. They are kept as texts.</summary>
/// <param name="prefix">Nobody has one.</param>
public sealed class RpgDomainParas(Func<SaveableStrDictionary> flags, string prefix)
{
    public string Prefix { get; } = prefix;

    public SaveableStrDictionary All => flags();

    public bool Contains(string key) => flags().ContainsKey(key);

    public string GetString(string key) => flags().ValueOr(key, "");
    public void SetString(string key, string value) => flags()[key] = value;

    // 0 or false when there is no such parameter.

    public int GetInt(string key) => Contains(key) ? int.Parse(GetString(key), CultureInfo.InvariantCulture) : 0;
    public float GetFloat(string key) => Contains(key) ? float.Parse(GetString(key), CultureInfo.InvariantCulture) : 0;
    public double GetDouble(string key) => Contains(key) ? double.Parse(GetString(key), CultureInfo.InvariantCulture) : 0;
    public bool GetBool(string key) => Contains(key) && bool.Parse(GetString(key));

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetDouble(string key, double value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public void SetBool(string key, bool value) => SetString(key, value ? "True" : "False");

    /// <summary>Safe against others who do the same.</summary>
    public void IncreaseDouble(string key, double delta)
    {
        var all = flags();
        lock (all)
            SetDouble(key, GetDouble(key) + delta);
    }
}

/// <summary>A level of the story with others below it.</summary>
public abstract class BaseRpgSaveablePojo<TParent, TChild> : BaseRpgDomainPojo where TParent : Saveable where TChild : Saveable
{
    public TParent? Parent { get => GetPojo<TParent>(nameof(Parent)); set => SavePojo(nameof(Parent), value); }
    public SaveableBeanDictionary<TChild> Children { get => GetPojoAutoCreate<SaveableBeanDictionary<TChild>>(nameof(Children)); set => SavePojo(nameof(Children), value); }

    /// <summary>The one that the player is in.</summary>
    public TChild? CurrentChild { get => GetPojo<TChild>(nameof(CurrentChild)); set => SavePojo(nameof(CurrentChild), value); }
}

/// <summary>A level of the story, with the parameters that its scripts set.</summary>
public abstract class BaseRpgDomainPojo : SaveablePojo
{
    private RpgDomainParas? paras;

    /// <summary>The key of the object's row.</summary>
    public string? Key { get => Get(nameof(Key), null); set => Save(nameof(Key), value); }
    public SaveableStrDictionary Flags { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Flags)); set => SavePojo(nameof(Flags), value); }

    public RpgDomainParas GetDomainParas() => paras ??= new(() => Flags, "");
}
