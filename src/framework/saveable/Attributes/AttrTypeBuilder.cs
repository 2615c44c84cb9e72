/*
 * Turns the properties of a Saveable class into an indexed list of attribute types, plus one for
 * free values if the class is a dictionary. Build reads the class's marks, registers it with the
 * context, adds the id first and then each property that IsAttribute lets through. Add settles
 * privacy, write control and name, and Describe picks the kind of storage or returns null, which
 * drops the property. The builder gathers state in its fields, so one instance serves one Build.
 */
namespace KXFrameWork.SPojo;

/// <summary>Makes the table of a class from its properties. What can't be kept is left out without a word.</summary>
internal sealed class AttrTypeBuilder(SPojoTypeContext context, Type owner)
{
    private readonly List<AttrTypeEx> types = [];
    /// <summary>
    /// Set by Build before the first Add, since the rules for privacy and writing read it.
    /// </summary>
    private SaveableMarks ownerMarks;

    public AttrTypeTable Build()
    {
        if (!typeof(Saveable).IsAssignableFrom(owner))
            throw new Exception("MW编程错误 [{0}]不是Saveable".f(owner));
        (ownerMarks, var properties) = SaveableClasses.Describe(owner);
        // Saved data names classes that may not have been used yet; most stand beside this one.
        context.Dorrin.AddAssemblies("Saveable", owner.Assembly);
        context.Dorrin.Register(owner, Saveable.ToStringCached(owner));
        // Everybody numbers the objects that they make, unless the class itself says no.
        Add(new(Saveable.ATTR_NAME_ID_STR, typeof(int), true,
            ownerMarks.HasFlag(SaveableMarks.NeedFullControlToWrite) ? SaveableMarks.None : SaveableMarks.FreeWrite));
        // Public ones come first, and the sort is stable, so each group keeps its order from
        // SaveableClasses. This order decides the indexes.
        foreach (var property in properties.OrderByDescending(static one => one.IsPublic))
            if (IsAttribute(property))
                Add(property);
        return new(owner, types, Free(), ownerMarks.HasFlag(SaveableMarks.FreeWrite) ? false : OwnerNeedsFullControl);
    }

    private bool OwnerNeedsFullControl =>
        ownerMarks.HasFlag(SaveableMarks.NeedFullControlToWrite) || SPojoConfig.DefaultNeedFullControlToWrite;

    /// <summary>
    /// Ignore beats Include. Include also admits a property that isn't public; an unmarked one has
    /// to be public, with IncludeAttrOnly off.
    /// </summary>
    private bool IsAttribute(SaveableProperty property) =>
        !property.Marks.HasFlag(SaveableMarks.Ignore)
        && (property.Marks.HasFlag(SaveableMarks.Include) || (property.IsPublic && !SPojoConfig.IncludeAttrOnly))
        // Only a family has to remember which class an object is of.
        && (property.Name != Saveable.Type_NAME_STR || typeof(ISaveAsFamily).IsAssignableFrom(owner));

    private void Add(SaveableProperty property)
    {
        var marks = property.Marks;
        // The property's own Private wins, and its Public lifts a Private on the class.
        var isPrivate = marks.HasFlag(SaveableMarks.Private)
            || (ownerMarks.HasFlag(SaveableMarks.Private) && !marks.HasFlag(SaveableMarks.Public));
        // FreeWrite on the property beats its own NeedFullControlToWrite, that of the class and
        // the configured default.
        var needFullControl = !marks.HasFlag(SaveableMarks.FreeWrite)
            && (marks.HasFlag(SaveableMarks.NeedFullControlToWrite) || OwnerNeedsFullControl);
        var name = SPojoConfig.LowerStartLetter ? property.Name.LowerBeginLetter()! : property.Name;
        // The index is the count of those kept so far, so a dropped property leaves no gap: with
        // two kept, the next gets 2 however many were skipped.
        if (Describe(name, types.Count, property.Type, isPrivate, needFullControl) is { } type)
            types.Add(type);
    }

    /// <summary>What the values of a dictionary are.</summary>
    private AttrTypeEx? Free()
    {
        // Climbs the base classes, so a class derived from AbstractSaveableDictionary<int> finds
        // int. Free values have no place in the list, hence index -1, which Attr takes as not
        // declared.
        for (var type = owner; type is not null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(AbstractSaveableDictionary<>))
                return Describe("", -1, type.GetGenericArguments()[0], false, false);
        return null;
    }

    private AttrTypeEx? Describe(string name, int index, Type type, bool isPrivate, bool needFullControl)
    {
        // A DateTime is kept as long and an enum as int. The converter below is still looked up by
        // the property's own type.
        var kept = type == typeof(DateTime) ? typeof(long) : type.IsEnum ? typeof(int) : type;
        var item = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(SList<>) ? type.GetGenericArguments()[0] : null;
        var converter = SPojoConfig.UserTypeConverters.GetValueOrDefault(type);
        if (KindOf(kept, item, converter) is not { } kind)
            return null;
        if (kind == AttrTypeEnum.POJO && (type.IsGenericType || type.IsNested))
            context.Dorrin.Register(type);
        return new()
        {
            AttrName = name,
            Index = index,
            Type = kept,
            TypeEnum = kind,
            ListItemType = item,
            UserTypeConverter = kind == AttrTypeEnum.USER_DEFINED ? converter : null,
            Factory = item is null ? null : context.Creator.GetListCreator(type),
            Private = isPrivate,
            NeedFullControlToWrite = needFullControl,
        };
    }

    /// <summary>
    /// The order matters: a converter is used only for a type that is no number, string, Saveable
    /// or SList. An SList whose items fit none of the three list kinds gives null.
    /// </summary>
    private static AttrTypeEnum? KindOf(Type type, Type? item, IUserTypeConverter? converter) =>
        Saveable.IsNumberType(type) || type == typeof(string) ? AttrTypeEnum.SIMPLE
        : typeof(Saveable).IsAssignableFrom(type) ? AttrTypeEnum.POJO
        : item is null ? converter is null ? null : AttrTypeEnum.USER_DEFINED
        : Saveable.IsNumberType(item) ? AttrTypeEnum.SIMPLE_LIST
        : item == typeof(string) ? AttrTypeEnum.STRING_LIST
        : typeof(SaveablePojo).IsAssignableFrom(item) ? AttrTypeEnum.POJO_LIST
        : null;
}
