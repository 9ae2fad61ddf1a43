using System.Collections;
using System.Reflection;
using Borvane.Engine;
using WQZ.Utility.SerializableCollections;

namespace Borvane.Tests.Foundation;

public sealed class SerializableDictionaryTests
{
    private readonly SerializableDictionary<string, int> stock = new();

    [Fact]
    public void A_serializable_dictionary_behaves_like_a_plain_one_even_after_serialization()
    {
        var random = new Random(7);
        var plain = new Dictionary<string, int>();
        for (var i = 0; i < 5000; i++)
        {
            var key = $"item {random.Next(200)}";
            switch (random.Next(i / 1000 + 2))
            {
                case 0:
                    Assert.Equal(plain.Remove(key), stock.Remove(key));
                    break;
                case 1 when random.Next(300) == 0:
                    stock.TrimExcess();
                    break;
                default:
                    stock[key] = plain[key] = i;
                    break;
            }
        }

        var loaded = new SerializableDictionary<string, int>();
        CopyStored(stock, loaded);
        stock.Clear();

        Assert.Equal(plain.Count, loaded.Count);
        Assert.Equal(plain.OrderBy(pair => pair.Key), loaded.OrderBy(pair => pair.Key));
        Assert.All(plain, pair => Assert.Equal(pair.Value, loaded[pair.Key]));
        Assert.False(loaded.ContainsKey("item 200"));
    }

    [Fact]
    public void The_stored_fields_keep_their_names_and_the_arrays_grow_to_prime_capacities()
    {
        var lengths = new List<int>();
        for (var i = 0; i < 38; i++)
        {
            stock.Add($"{i}", i);
            lengths.Add(Stored<int[]>("buckets").Length);
        }

        Assert.Equal([3, 7, 17, 37, 89], lengths.Distinct());
        Assert.Equal(
            ["buckets", "count", "entriesHashCode", "entriesKey", "entriesNext", "entriesValue", "freeCount", "freeList"],
            StoredFields(stock.GetType()).Select(field => field.Name).Order());
    }

    [Fact]
    public void The_slot_freed_last_is_used_first()
    {
        stock["a"] = 1;
        stock["b"] = 2;
        stock["c"] = 3;
        stock.Remove("a");
        stock["d"] = 4;
        Assert.Equal(["d", "b", "c"], stock.Keys);

        stock.Remove("b");
        stock.Remove("c");
        stock["e"] = 5;
        stock["f"] = 6;
        Assert.Equal([4, 6, 5], stock.Values);
    }

    [Fact]
    public void Trimming_keeps_the_order_and_reduces_the_capacity_to_the_count()
    {
        for (var i = 0; i < 7; i++)
            stock.Add($"{i}", i);

        stock.Remove("0");
        stock.Remove("3");
        stock.TrimExcess();
        Assert.Equal((5, 0, -1), (Stored<int[]>("buckets").Length, Stored<int>("freeCount"), Stored<int>("freeList")));
        Assert.Equal(["1", "2", "4", "5", "6"], stock.Keys);

        stock.Add("7", 7);
        Assert.Equal(11, Stored<int[]>("buckets").Length);

        stock.Clear();
        stock.TrimExcess();
        Assert.False(stock.Remove("7"));
        stock.Add("8", 8);
        Assert.Equal(3, Stored<int[]>("buckets").Length);
    }

    [Fact]
    public void Enumerators_throw_after_a_change_but_not_after_a_failed_change()
    {
        stock["a"] = 1;
        stock["b"] = 2;
        var enumerator = stock.GetEnumerator();
        Assert.True(enumerator.MoveNext());
        Assert.Throws<ArgumentException>(() => stock.Add("a", 3));
        stock.Remove("z");
        stock.TrimExcess();
        Assert.True(enumerator.MoveNext());

        stock["a"] = 1;

        Assert.Equal("b", enumerator.Current.Key);
        Assert.Equal("InvalidOperation_EnumFailedVersion", Assert.Throws<InvalidOperationException>(() => enumerator.MoveNext()).Message);
    }

    [Fact]
    public void An_untyped_enumerator_returns_entries_and_throws_before_the_first_and_after_the_last()
    {
        stock["a"] = 1;
        var enumerator = ((IDictionary)stock).GetEnumerator();

        Assert.Equal("InvalidOperation_EnumOpCantHappen", Assert.Throws<InvalidOperationException>(() => enumerator.Current).Message);
        Assert.True(enumerator.MoveNext());
        Assert.Equal(new DictionaryEntry("a", 1), enumerator.Current);
        Assert.False(enumerator.MoveNext());
        Assert.Throws<InvalidOperationException>(() => enumerator.Key);
        enumerator.Reset();
        Assert.True(enumerator.MoveNext());
        Assert.Equal(new KeyValuePair<string, int>("a", 1), ((IEnumerable)stock).Cast<object>().Single());
    }

    public static TheoryData<string, Type, string?, Action<SerializableDictionary<string, int>>> Refusals => new()
    {
        { "Argument_AddingDuplicate", typeof(ArgumentException), null, stock => stock.Add("a", 1) },
        { "", typeof(ArgumentNullException), "key", stock => stock.ContainsKey(null!) },
        { "", typeof(KeyNotFoundException), null, stock => _ = stock["z"] },
        { "", typeof(ArgumentNullException), "key", stock => _ = ((IDictionary)stock)[null!] },
        { "", typeof(ArgumentNullException), "value", stock => ((IDictionary)stock)["b"] = null },
        { "Arg_WrongType", typeof(ArgumentException), "key", stock => ((IDictionary)stock)[1] = 1 },
        { "Arg_WrongType", typeof(ArgumentException), "value", stock => ((IDictionary)stock).Add("b", "1") },
        { "", typeof(ArgumentNullException), "array", stock => stock.Keys.CopyTo(null!, 0) },
        { "ArgumentOutOfRange_Index", typeof(ArgumentOutOfRangeException), "index", stock => stock.Keys.CopyTo(new string[2], 3) },
        { "Arg_ArrayPlusOffTooSmall", typeof(ArgumentException), null, stock => stock.Values.CopyTo(new int[2], 1) },
        { "Arg_RankMultiDimNotSupported", typeof(ArgumentException), "array", stock => ((ICollection)stock).CopyTo(new int[2, 2], 9) },
        { "Arg_NonZeroLowerBound", typeof(ArgumentException), "array", stock => ((ICollection)stock).CopyTo(Array.CreateInstance(typeof(int), [4], [1]), 1) },
        { "Argument_InvalidArrayType", typeof(ArgumentException), "array", stock => ((ICollection)stock).CopyTo(new int[4], 0) },
        { "Argument_InvalidArrayType", typeof(ArgumentException), "array", stock => ((ICollection)stock.Values).CopyTo(new string[4], 0) },
        { "NotSupported_KeyCollectionSet", typeof(NotSupportedException), null, stock => ((ICollection<string>)stock.Keys).Clear() },
        { "NotSupported_ValueCollectionSet", typeof(NotSupportedException), null, stock => ((ICollection<int>)stock.Values).Remove(1) },
    };

    [Theory]
    [MemberData(nameof(Refusals), DisableDiscoveryEnumeration = true)]
    public void Invalid_calls_throw_and_change_nothing(string text, Type kind, string? parameter, Action<SerializableDictionary<string, int>> act)
    {
        stock["a"] = 1;
        stock["b"] = 2;

        var error = Assert.ThrowsAny<Exception>(() => act(stock));

        Assert.Equal((kind, parameter), (error.GetType(), (error as ArgumentException)?.ParamName));
        Assert.StartsWith(text, error.Message);
        Assert.Equal([new("a", 1), new("b", 2)], stock);
    }

    [Fact]
    public void A_dictionary_can_be_copied_to_arrays_of_several_types()
    {
        stock["x"] = 0;
        stock["a"] = 1;
        stock["b"] = 2;
        stock.Remove("x");
        var entries = new DictionaryEntry[2];
        var objects = new object?[3];
        var values = new object[2];

        ((ICollection)stock).CopyTo(entries, 0);
        ((ICollection)stock).CopyTo(objects, 1);
        ((ICollection)stock.Values).CopyTo(values, 0);

        Assert.Equal([new("a", 1), new("b", 2)], entries);
        Assert.Equal([null, new KeyValuePair<string, int>("a", 1), new KeyValuePair<string, int>("b", 2)], objects);
        Assert.Equal([1, 2], values);
    }

    private static IEnumerable<FieldInfo> StoredFields(Type? type) => type is null
        ? []
        : StoredFields(type.BaseType).Concat(type
            .GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(field => field.IsDefined(typeof(StoredAttribute))));

    private static void CopyStored(object from, object to)
    {
        foreach (var field in StoredFields(from.GetType()))
            field.SetValue(to, field.GetValue(from) is Array array ? array.Clone() : field.GetValue(from));
    }

    private T Stored<T>(string name) => (T)StoredFields(stock.GetType()).Single(field => field.Name == name).GetValue(stock)!;
}
