namespace RV58.Server.Shared;

/// <summary>The base of what clients ask in one piece.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ClientMsgBase;
