using System.Collections;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Match;
using Borvane.Protocol.Progression;
using Borvane.Utility;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Borvane.Tests.Protocol;

public sealed class MessageTests
{
    private static readonly Dictionary<string, MessageDescriptor> kinds = typeof(Asset).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(IMessage)))
        .Select(type => ((IMessage)Activator.CreateInstance(type)!).Descriptor)
        .ToDictionary(kind => kind.FullName);

    public static TheoryData<string> Names => [.. kinds.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_message_survives_serialization(string name)
    {
        var kind = kinds[name];
        var choices = kind.Oneofs.Select(choice => choice.Fields.Count).DefaultIfEmpty(1).Max();
        for (var choice = 0; choice < choices; choice++)
        {
            var message = Filled(kind, choice, depth: 3);
            var bytes = new MemoryStream();
            message.WriteTo(bytes);
            var back = kind.Parser.ParseFrom(bytes.ToArray());

            Assert.Equal(bytes.Length, message.CalculateSize());
            Assert.Equal(message, back);
            Assert.Equal(message.GetHashCode(), back.GetHashCode());
        }
    }

    [Fact]
    public void An_older_version_keeps_the_fields_of_a_newer_one()
    {
        var newer = new SeasonPassCatchUpPurchaseRequest { SeasonPassId = "summer", TargetLevel = 7 };

        var older = SeasonPassPremiumPurchaseRequest.Parser.ParseFrom(newer.ToByteArray());
        var back = SeasonPassCatchUpPurchaseRequest.Parser.ParseFrom(older.Clone().ToByteArray());

        Assert.Equal(newer, back);
        Assert.NotEqual(new SeasonPassPremiumPurchaseRequest { SeasonPassId = "summer" }, older);
    }

    public static TheoryData<IMessage, string> Layouts => new()
    {
        { new InventoryResponse { PlayerInventory = new() }, "1200" },
        { new UpdateInventoryRequest { CurrencyDeltas = { ["a"] = -1 } }, "12050A01611001" },
        { new CraftingResponse { Status = CraftingStatus.RequestFailure, RollResult = 1 }, "0864150000803F" },
        { new BorvaneAsset { SubType = 1, IsPreview = true, Part = new() }, "7A00800101A80601" },
        { new ClaimRewardResponse { ClaimedIndexes = { 0, 300 } }, "2A0300AC02" },
    };

    [Theory]
    [MemberData(nameof(Layouts), DisableDiscoveryEnumeration = true)]
    public void Messages_to_the_backend_have_the_expected_bytes(IMessage message, string bytes) =>
        Assert.Equal(bytes, Convert.ToHexString(message.ToByteArray()));

    [Theory]
    [InlineData(CollectionType.OffChainBlueprint, "OFF_CHAIN_BLUEPRINT")]
    [InlineData(GameMode.Unknown, "GAME_MODE_UNKNOWN")]
    [InlineData(GameMode.BattleRoyaleSolo, "BATTLE_ROYALE_SOLO")]
    [InlineData((GameMode)99, "99")]
    [InlineData(DayOfWeek.Friday, "Friday")]
    public void Enum_values_are_converted_to_their_schema_names(Enum value, string name) =>
        Assert.Equal(name, value.ToOriginalName());

    /// <summary>
    /// Creates a message with a value in every field. Its enum values are ones that the schema doesn't contain yet.
    /// </summary>
    private static IMessage Filled(MessageDescriptor kind, int choice, int depth)
    {
        var message = kind.Parser.ParseFrom([]);
        if (depth == 0)
            return message;

        foreach (var field in kind.Fields.InDeclarationOrder())
        {
            if (field.RealContainingOneof is { } oneof && oneof.Fields[choice % oneof.Fields.Count] != field)
                continue;

            if (field.IsMap)
            {
                var entry = field.MessageType;
                ((IDictionary)field.Accessor.GetValue(message)).Add(
                    Value(entry.FindFieldByNumber(1), choice, depth), Value(entry.FindFieldByNumber(2), choice, depth));
            }
            else if (field.IsRepeated)
            {
                var list = (IList)field.Accessor.GetValue(message);
                list.Add(Value(field, choice, depth));
                list.Add(Value(field, choice, depth));
            }
            else
            {
                field.Accessor.SetValue(message, Value(field, choice, depth));
            }
        }

        return message;
    }

    private static object Value(FieldDescriptor field, int choice, int depth) => field.FieldType switch
    {
        FieldType.Bool => true,
        FieldType.String => $"{field.Name} ü",
        FieldType.Bytes => ByteString.CopyFrom(1, 2, 3),
        FieldType.Int32 or FieldType.SInt32 => int.MinValue,
        FieldType.UInt32 => uint.MaxValue,
        FieldType.Int64 => long.MinValue,
        FieldType.UInt64 => ulong.MaxValue,
        FieldType.Float => 0.1f,
        FieldType.Double => 0.1,
        FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, 12345),
        FieldType.Message => Filled(field.MessageType, choice, depth - 1),
        _ => throw new NotSupportedException($"{field.FullName} is of a type that this test cannot fill: {field.FieldType}"),
    };
}
