namespace KXFrameWork.SPojo;

/// <summary>Switches of the library, for the program to set before it makes the first object.</summary>
public static class SPojoConfig
{
    private const string OldStores = "SPojo的Array实现被禁用，使用旧的方式。";

    /// <summary>Asking for a list counts as changing it, for programs that edit the items in place.</summary>
    public static bool EnableGetListAsChanged { get; set; }

    /// <summary>Puts the objects of a temporary graph in another order before they are numbered.</summary>
    public static Func<IReadOnlyCollection<Saveable>, IEnumerable<Saveable>>? CustomFamilyEnumerator { get; set; }

    /// <summary>Looks at classes and makes objects without the code that the build generated for them.</summary>
    public static bool DisableBoost { get; set; }

    /// <summary>Compiles no constructor calls while the program runs.</summary>
    public static bool NoExpressionCreate { get; set; }

    public static bool CanUseExpression => PlatformAware.CanUseExpression && !NoExpressionCreate;

    public static bool CannotUseExpression => !CanUseExpression;

    public static bool MiniLogSubmitSeq { get; set; } = KXRuntimeOptions.Has("Log_SubmitSeq", false);

    /// <summary>Objects made without a domain join the shared one.</summary>
    public static bool NullDomainAsShared { get; set; }

    public static bool DisableSharedDomain { get; set; }

    /// <summary>The shared domain finds its objects by id.</summary>
    public static bool SharedDomainStoreDict { get; set; }

    /// <summary>The shared domain submits nothing.</summary>
    public static bool DisableSubmit { get; set; }

    /// <summary>Only the owner of the data writes what isn't marked otherwise.</summary>
    public static bool DefaultNeedFullControlToWrite { get; set; }

    /// <summary>Cached attributes are read anew each time.</summary>
    public static bool DisableCache;

    /// <summary>Passes over save names that are none, instead of refusing the whole text.</summary>
    public static bool IgnoreInvalidKey { get; set; }

    /// <summary>A record has to say its id itself.</summary>
    public static bool CheckIdExists { get; set; } = true;

    /// <summary>The attribute of the property "Level" is called "level".</summary>
    public static bool LowerStartLetter { get; set; }

    /// <summary>Only properties with <see cref="SPojoIncludeAttribute"/> are kept.</summary>
    public static bool IncludeAttrOnly { get; set; }

    public static int SPojoTypeCount { get; set; } = 64;

    /// <summary>All objects keep their attributes as dictionaries do.</summary>
    public static bool DisableArrayBased
    {
        get;
        set
        {
            if (value && !field)
                Mini.Success(OldStores);
            field = value;
        }
    } = HasOldStores();

    /// <summary>Takes every type for a number, without a look.</summary>
    public static bool DisableAppNumberTypeCheck { get; set; }

    /// <summary>Numbers go on where they were when a domain is emptied.</summary>
    public static bool SkipResetIDStoreDevOnly { get; set; }

    /// <summary>Structs that can be attributes.</summary>
    public static Dictionary<Type, IUserTypeConverter> UserTypeConverters { get; } = new()
    {
        [typeof(Engine.Vector2)] = new PartsConverter<Engine.Vector2, float>(),
        [typeof(Engine.Vector3)] = new PartsConverter<Engine.Vector3, float>(),
        [typeof(Engine.Vector4)] = new PartsConverter<Engine.Vector4, float>(),
        [typeof(Engine.Quaternion)] = new PartsConverter<Engine.Quaternion, float>(),
        [typeof(Engine.Color)] = new PartsConverter<Engine.Color, float> { WrongCountName = "ColorConvertor" },
        [typeof(Engine.Vector2Int)] = new PartsConverter<Engine.Vector2Int, int> { BadPartName = " Vector2Int" },
        [typeof(Engine.Vector3Int)] = new PartsConverter<Engine.Vector3Int, int> { WrongCountName = " Vector3Int", BadPartName = " Vector3Int" },
        [typeof(System.Numerics.Vector2)] = new PartsConverter<System.Numerics.Vector2, float>(),
        [typeof(System.Numerics.Vector3)] = new PartsConverter<System.Numerics.Vector3, float>(),
        [typeof(System.Numerics.Vector4)] = new PartsConverter<System.Numerics.Vector4, float>(),
    };

    /// <summary>Adds or replaces the converter of a struct, before a class that has such an attribute is used.</summary>
    public static void RegisterUserType(Type type, IUserTypeConverter c)
    {
        if (!type.IsValueType)
            throw new Exception("上层程序编写错误：SPojo不支持该自定义类型[{0}]".f(type.GetSourceName()));
        UserTypeConverters[type] = c;
    }

    private static bool HasOldStores()
    {
        var has = KXRuntimeOptions.Has("SPojo_DisableArrayBased", false);
        if (has)
            Mini.Success(OldStores);
        return has;
    }
}
