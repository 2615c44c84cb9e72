/*
 * Turns row types into a protobuf model. The constructor resets the static MWPBConfig if asked and
 * creates the model, Boost hands the model's booster to the given or bound implementation, and Add
 * registers subclasses of BaseBean and then the members of each distinct type but BaseBean itself.
 * Numbers follow from order alone, so inserting, removing or moving a type or stored member shifts
 * its later siblings, and bytes written under the earlier order no longer fit.
 */
using System.Reflection;
using System.Text;
using System.Xml.Serialization;
using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Builds the model of rows. A row type's number is its place among those of the list, a member's is its place in the
/// type: fields first, then properties.
/// </summary>
internal sealed class BeanModel
{
    private const int MostMembers = 4096;

    private readonly bool disableHotFix;
    private readonly bool? disableBoost;
    private readonly IKXLogger logger;

    public BeanModel(string name, bool disableHotFix, bool? disableBoost, IKXLogger logger)
    {
        (this.disableHotFix, this.disableBoost, this.logger) = (disableHotFix, disableBoost, logger);
        // Null leaves the static settings as they stand; the other two values reset them before
        // the model is created.
        if (disableBoost is true)
            MWPBConfig.ResetToOrginal();
        else if (disableBoost is false)
            MWPBConfig.ResetToDefault();
        Model = TypeModel.Create(name);
        // Zeros are written too; otherwise a member that its constructor sets to 5 would read back
        // as 5 after being stored as 0.
        Model.UseImplicitZeroDefaults = false;
        DirectProtoBufTools.AddUserDefinedTypes(Model);
    }

    public RuntimeTypeModel Model { get; }
    public StringBuilder? Log { get; } = CTProtoBufToolsConfig.GenResetLog ? new() : null;
    /// <summary>
    /// Counts each entry of the list, repeated ones and BaseBean too.
    /// </summary>
    public int TypeCount { get; private set; }

    /// <summary>Members with a mark for XML are stored, and those marked for the model alone.</summary>
    public static bool IsProtoed(MemberInfo member) =>
        !Has<KXNoProtoMemberAttribute>(member)
        && (Has<XmlAttributeAttribute>(member) || Has<XmlElementAttribute>(member) || Has<XmlArrayAttribute>(member)
            || Has<XmlTextAttribute>(member) || Has<KXProtoMemberAttribute>(member));

    public void Boost(ICTProtobufBooster? booster)
    {
        if (disableBoost is true)
            return;
        if (booster is not null)
            booster.Do(Model.Booster);
        else if (The<ICTProtobufBooster>.May is { } bound)
            using (ExeTimer.GetEnd("ProtobufBooster", logger))
                bound.Do(Model.Booster);
    }

    public void Add(IEnumerable<Type> types)
    {
        var seen = new HashSet<Type>();
        var subTypeNumber = 1;
        foreach (var type in types)
        {
            TypeCount++;
            if (type == typeof(BaseBean))
            {
                // BaseBean gets no entry but uses up a number: for BaseBean, A, B the subtypes are
                // 2 and 3, without it 1 and 2.
                subTypeNumber++;
                continue;
            }
            if (type.IsSubclassOf(typeof(BaseBean)))
            {
                Model[typeof(BaseBean)].AddSubType(subTypeNumber++, type);
                Log?.AppendLine(type.GetSourceName());
            }
            if (seen.Add(type))
                AddMembers(type);
            else
                logger.Warn("有重复的type被注册：[{0}]", type);
        }
    }

    private void AddMembers(Type type)
    {
        const BindingFlags visible = BindingFlags.Instance | BindingFlags.Public;
        var members = type.GetFields(visible).Concat<MemberInfo>(type.GetProperties(visible)).Where(IsProtoed)
            .ToLookup(static one => one.DeclaringType == typeof(BaseBean));
        var message = Model[type];
        foreach (var one in members[false])
        {
            message.Add(one.Name, out var added);
            // A list that is read replaces what the constructor put into the member instead of
            // being appended to it.
            if (disableBoost is not true)
                added.OverwriteList = true;
            Log?.Append("\t{0} {1}\r\n".f0(added.MemberType.GetSourceName(), one.Name));
        }
        Mini.ThrowIfTrue(members[false].Count() > MostMembers, "目前底层不支持巨量属性");
        if (disableHotFix)
            return;
        // BaseBean's members count from 4096 in each type, so giving the type another member of
        // its own doesn't move them.
        var number = MostMembers;
        foreach (var one in members[true])
        {
            message.Add(number++, one.Name);
            Log?.Append("\t{0}\r\n".f0(one.Name));
        }
    }

    private static bool Has<T>(MemberInfo member) where T : Attribute => Attribute.IsDefined(member, typeof(T), inherit: true);
}
