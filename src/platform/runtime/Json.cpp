#include "platform/runtime/Json.h"

#include <simdjson.h>

#include <algorithm>
#include <cmath>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Text.h"

namespace runtime {

namespace {

namespace ondemand = simdjson::ondemand;

Value numberValue(const ondemand::number& number) {
  if (number.is_int64()) {
    const int64_t whole = number.get_int64();
    if (whole == static_cast<int32_t>(whole)) return static_cast<int32_t>(whole);
  }
  return number.as_double();
}

/// Deeper than any document; keeps a malformed one from using up the stack.
constexpr int32_t DEEPEST = 300;

/// `node` is the document or a value in it: simdjson has a type for each.
template <class Node>
Value read(Node& node, int32_t depth = 0) {
  const ondemand::json_type type = node.type();
  const bool isNested = type == ondemand::json_type::array || type == ondemand::json_type::object;
  if (isNested && depth == DEEPEST) throw simdjson::simdjson_error(simdjson::DEPTH_ERROR);
  switch (type) {
    case ondemand::json_type::array: {
      Value::List list;
      for (auto element : node.get_array()) {
        ondemand::value value = element.value();
        list.push_back(read(value, depth + 1));
      }
      return list;
    }
    case ondemand::json_type::object: {
      Value::Map map;
      for (auto field : node.get_object()) {
        std::string key{std::string_view(field.unescaped_key())};
        ondemand::value value = field.value();
        map.insert_or_assign(std::move(key), read(value, depth + 1));
      }
      return map;
    }
    case ondemand::json_type::number:
      return numberValue(node.get_number());
    case ondemand::json_type::string:
      return std::string_view(node.get_string());
    case ondemand::json_type::boolean:
      return bool(node.get_bool());
    case ondemand::json_type::null:
      if (!node.is_null()) throw simdjson::simdjson_error(simdjson::N_ATOM_ERROR);
  }
  return nullptr;
}

/// The place of the first broken string or character. simdjson looks for these before anything
/// else and doesn't tell where they are.
size_t findBrokenText(std::string_view text) {
  size_t opened = std::string_view::npos, line = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    const bool inString = opened != std::string_view::npos;
    if (inString && static_cast<unsigned char>(text[i]) < ' ') return i;
    if (inString && text[i] == '\\') {
      ++i;
    } else if (text[i] == '"') {
      opened = inString ? std::string_view::npos : i;
    } else if (text[i] == '\n') {
      if (!simdjson::validate_utf8(text.substr(line, i - line))) return line;
      line = i + 1;
    }
  }
  return opened == std::string_view::npos ? line : opened;
}

[[noreturn]] void fail(std::string_view text, size_t place, const char* reason) {
  const std::string_view before = text.substr(0, place);
  const size_t lineStart = before.rfind('\n') + 1;
  const auto line = static_cast<int64_t>(std::count(before.begin(), before.end(), '\n')) + 1;
  const int32_t column = utf16Length(before.substr(lineStart)) + 1;
  throw DataError("no JSON at line " + toText(line) + ", column " + toText(column) + ": " + reason);
}

void writeText(std::string& out, std::string_view text) {
  out += '"';
  for (const char c : text) {
    static constexpr std::string_view NAMED = "\"\\\b\f\n\r\t", ESCAPES = "\"\\bfnrt";
    if (const size_t known = NAMED.find(c); known != std::string_view::npos) {
      out += '\\';
      out += ESCAPES[known];
    } else if (static_cast<unsigned char>(c) < ' ') {
      out += c < 16 ? "\\u000" : "\\u001";
      out += "0123456789abcdef"[c & 15];
    } else {
      out += c;
    }
  }
  out += '"';
}

class Writer {
 public:
  explicit Writer(int32_t indent) : indent_(indent) {}

  void write(const Value& value) {
    if (value.isText()) {
      writeText(out, value.asText());
    } else if (value.isNumber()) {
      out += std::isfinite(value.asNumber()) ? toText(value.asNumber()) : "null";
    } else if (value.isBool()) {
      out += toText(value.asBool());
    } else if (value.isList()) {
      writeAll('[', value.asList(), ']', [this](const Value& element) { write(element); });
    } else if (value.isMap()) {
      writeMap(value.asMap());
    } else if (value.isIntMap()) {
      Value::Map byText;
      for (const auto& [key, element] : value.asIntMap()) byText.emplace(toText(key), element);
      writeMap(byText);
    } else {
      out += "null";
    }
  }

  std::string out;

 private:
  void writeMap(const Value::Map& map) {
    writeAll('{', map, '}', [this](const auto& entry) {
      writeText(out, entry.first);
      out += ':';
      write(entry.second);
    });
  }

  template <class Elements, class Write>
  void writeAll(char open, const Elements& elements, char close, Write writeOne) {
    out += open;
    ++level_;
    bool first = true;
    for (const auto& element : elements) {
      if (!first) out += ',';
      first = false;
      breakLine();
      writeOne(element);
    }
    --level_;
    if (!first) breakLine();
    out += close;
  }

  void breakLine() {
    if (indent_ > 0) out.append(1, '\n').append(static_cast<size_t>(indent_) * level_, ' ');
  }

  int32_t indent_;
  int32_t level_ = 0;
};

}  // namespace

Value parseJson(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  // Both keep their memory for the next document. simdjson reads a little beyond the end.
  static thread_local std::string padded;
  static thread_local ondemand::parser parser;
  padded.reserve(text.size() + simdjson::SIMDJSON_PADDING);
  padded = text;
  ondemand::document document;
  if (const auto error =
          parser.iterate(padded.data(), padded.size(), padded.capacity()).get(document))
    fail(text, findBrokenText(text), simdjson::error_message(error));
  try {
    Value value = read(document);
    // There is no place any more once all has been read.
    if (!document.current_location().error())
      throw simdjson::simdjson_error(simdjson::TRAILING_CONTENT);
    return value;
  } catch (const simdjson::simdjson_error& error) {
    const char* place = nullptr;
    const bool inside = !document.current_location().get(place);
    fail(text, inside ? place - padded.data() : text.size(), error.what());
  }
}

Value parseJson(const Bytes& text) {
  return parseJson(std::string_view(reinterpret_cast<const char*>(text.data()), text.size()));
}

std::string toJson(const Value& value, int32_t indent) {
  Writer writer(indent);
  writer.write(value);
  return std::move(writer.out);
}

}  // namespace runtime
