/*
 * Takes lines off the front; a rest without CRLF stays untouched.
 */
#include "engine/storage/Fields.h"

std::string_view Fields::NextLine() {
    size_t end = _rest.find("\r\n");
    if (end == _rest.npos) return {};
    std::string_view line = _rest.substr(0, end);
    _rest.remove_prefix(end + 2);
    return line;
}
