/*
 * Has no members, so protobuf-net writes it as an empty message.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class LevelUpgradeInfo;
