using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace LocalServer.Storage;

/// <summary>
/// Stores enums as numbers, also where they are keys, so that a member can get another name. Keys were stored by name once, and are
/// read so too; a name that nobody has any more becomes a number that nobody asks for.
/// </summary>
internal sealed class EnumConverter : JsonConverterFactory
{
    private const int Nobody = -1;

    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

    private sealed class Converter<T> : JsonConverter<T> where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => (T)Enum.ToObject(typeof(T), reader.GetInt64());

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteNumberValue(Number(value));

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Enum.TryParse(reader.GetString(), out T value) ? value : (T)Enum.ToObject(typeof(T), Nobody);

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(Number(value).ToString(CultureInfo.InvariantCulture));

        private static long Number(T value) => Convert.ToInt64(value, CultureInfo.InvariantCulture);
    }
}
