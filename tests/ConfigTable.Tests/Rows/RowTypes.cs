/*
 * Names the stored types in the order that decides their numbers.
 */
namespace ConfigTables.Rows;

public sealed class RowTypes : SimpleKnowBaseBeanTypesImpl<RowTypes>
{
    protected override List<Type> SharedTypes { get; } = [typeof(Drop), typeof(HeroRow), typeof(ArmorSetRow), typeof(ArmorRow)];
}
