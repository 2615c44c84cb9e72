using System.Reflection;

namespace KXProtoBuf;

/// <summary>What is read is added to the list that is there.</summary>
public sealed class ListDecorator<T> : CollectionDecorator<T> where T : notnull
{
    private readonly Type concreteType;
    private readonly Func<int, System.Collections.IList>? boostCreator;
    private readonly MethodInfo? add;

    public ListDecorator(RuntimeTypeModel model, Type declaredType, CollectionLayout layout, IProtoSerializer tail)
        : base(layout, tail)
    {
        ExpectedType = declaredType;
        concreteType = CollectionTypes.GetConcreteType(declaredType, typeof(T));
        boostCreator = model.Booster.TryGetListCreator(concreteType);
        if (!typeof(ICollection<T>).IsAssignableFrom(concreteType))
            add = CollectionTypes.GetAddMethod(concreteType, typeof(T))
                ?? throw new InvalidOperationException($"Unable to resolve a suitable Add method for {declaredType}");
    }

    public override Type ExpectedType { get; }
    public override bool ReturnsValue => Layout.ReturnList;

    /// <returns>Null when the list that was there has got the items.</returns>
    public override object? Read(object? value, ProtoReader reader)
    {
        if (Layout.IsFull)
            value = GetFull<object>(value, reader);
        var items = new ItemBuffer<T>(reader);
        ReadItems(ref items, reader);
        if (Layout.IsFull)
            reader.RunStatus.KXFullCollectionSize += items.Count;
        var list = value
            ?? (MWPBConfig.EnableNewBoost && boostCreator is not null
                ? boostCreator(items.Count)
                : ActivatorG.Create(reader.RunStatus, concreteType));
        Add(list, items.Items);
        items.Dispose();
        return value is null ? list : null;
    }

    private void Add(object list, ReadOnlySpan<T> items)
    {
        switch (list)
        {
            case List<T> known:
                known.AddRange(items);
                break;
            case ICollection<T> collection:
                foreach (var one in items)
                    collection.Add(one);
                break;
            default:
                var addOne = add!.CreateDelegate<Action<T>>(list);
                foreach (var one in items)
                    addOne(one);
                break;
        }
    }
}
